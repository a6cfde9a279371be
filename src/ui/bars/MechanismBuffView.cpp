/*
 * Drives a gauge whose icon and bar share one colour. Init stores its owner and picks the
 * pictures, and SetCurValue fills the bar. Recover starts a clock, Update fills the icon until
 * CDTime has passed, and Begin can cut that short.
 */
#include "ui/bars/MechanismBuffView.h"

#include "engine/scene/SceneObject.h"
#include "engine/scene/Time.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/TextureWidget.h"
#include "ui/Pictures.h"

void MechanismBuffView::Fields(FieldList& f) { f("Icon", Icon)("Bar", Bar); }

void MechanismBuffView::Init(Handle<EntityBase> entity, Handle<BuffItemCtrl> buffCtrl, int32 buffType) {
  _entity = entity;
  _buffCtrl = buffCtrl;
  InitUI(buffType);
}

void MechanismBuffView::InitUI(int32 buffType) {
  static constexpr const char* kElements[] = {"Bing", "Huo", "Du", "Dian"};
  // buffType counts from 1: 2 picks "Huo" and so the icon "Img_ShuXing_Huo_Icon". Other values
  // than 1 to 4 leave the pictures alone.
  if (buffType < 1 || buffType > 4) return;
  const std::string picture = std::string("Img_ShuXing_") + kElements[buffType - 1];
  Icon->spriteName = picture + "_Icon";
  CommonUtil::LoadSprite("Prefab/UI/$HealthBarScreen/$MonsterHpBarPanel/MechanisBar/" + picture + ".png", Bar);
}

void MechanismBuffView::SetCurValue(float value) {
  if (_curValue == value) return;
  _curValue = value;
  UpdateUI(value, _maxValue);
}

void MechanismBuffView::UpdateUI(float curER, float maxER) {
  if (maxER > 0) Bar->fillAmount = curER / maxER;
}

void MechanismBuffView::Paint(Color color) { Icon->color = Bar->color = color; }

// It may come before the gauge is through: slow motion holds that up.
void MechanismBuffView::Begin() {
  object->SetActive(true);
  openRecover = false;
  Icon->fillAmount = 1;
  Paint(Color::white);
}

void MechanismBuffView::Recover(float recovertime, int32 count) {
  curTime = 0;
  if (count == 0) return object->SetActive(false);
  openRecover = true;
  CDTime = recovertime;
  Paint(Color::black);
}

void MechanismBuffView::Update() {
  if (!openRecover) return;
  curTime += Time::deltaTime;
  // With a CDTime of 4, the icon is a quarter full after 1 s. A CDTime of 0 fills it without a
  // division and ends in this same frame.
  Icon->fillAmount = CDTime > 0 ? std::min(1.0f, curTime / CDTime) : 1;
  if (curTime < CDTime) return;
  openRecover = false;
  Paint(Color::white);
}

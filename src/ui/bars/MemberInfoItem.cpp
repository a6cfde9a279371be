/*
 * Shows a team member's name, damage and health, and runs a sprite through numbered pictures.
 * UpdateHp sets the front bar at once, while Update lets the red one sink after it. The name is
 * kept in name_ so that the label can be rewritten when the member falls, rises again or goes.
 */
#include "ui/bars/MemberInfoItem.h"

#include "data/Formatting.h"
#include "data/Language.h"
#include "engine/scene/Time.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/Tween.h"

void MemberInfoItem::Fields(FieldList& f) {
  f("lbPlayerName", lbPlayerName)("lbPlayerDamageNum", lbPlayerDamageNum)("tweenHpBar", tweenHpBar);
  f("spHpStrandsRed", spHpStrandsRed)("spHpStrand", spHpStrand);
}

void MemberInfoItem::Init(const std::string& name, int32 hp, int32 hpMax) {
  object->SetActive(true);
  name_ = name;
  lbPlayerName->SetText(name);
  UpdateDamageNum(0);
  UpdateHp(hp, hpMax);
}

void MemberInfoItem::UpdateDamageNum(int32 dnum) { lbPlayerDamageNum->SetText(Ex::ChangeCurrencyByW(dnum)); }

void MemberInfoItem::UpdateHp(int32 hp, int32 hpMax) {
  const float share = hpMax > 0 ? static_cast<float>(hp) / static_cast<float>(hpMax) : 0;
  spHpStrand->fillAmount = share;
  // The red bar is raised here but not lowered: healing lifts it at once, while after a loss it is
  // Update that brings it down.
  spHpStrandsRed->fillAmount = std::max(spHpStrandsRed->fillAmount, std::min(share, 1.0f));
  if (const bool hasFallen = hp <= 0 && hpMax > 0; std::exchange(hasFallen_, hasFallen) != hasFallen)
    lbPlayerName->SetText(hasFallen ? GetUIText("uiMemberFallen", {name_}) : name_);
  if (hp <= 0) return;
  // Low means a fifth or less: 200 of 1000 is low, 201 isn't. The 64 bits keep the product from
  // overflowing.
  const bool isLow = int64{hp} * 5 <= hpMax;
  tweenHpBar->SetEnabled(isLow);
  if (!isLow) spHpStrand->color.a = 1;
}

void MemberInfoItem::ShowGone() {
  spHpStrand->fillAmount = spHpStrandsRed->fillAmount = 0;
  lbPlayerName->SetText(GetUIText("uiMemberGone", {name_}));
}

// A tenth of the bar a second.
void MemberInfoItem::Update() {
  if (spHpStrandsRed->fillAmount > spHpStrand->fillAmount) spHpStrandsRed->fillAmount -= 0.1f * Time::deltaTime;
}

void nuqiAction1::Fields(FieldList& f) { f("maxIndx", maxIndx)("namePre", namePre); }

void nuqiAction1::OnEnable() {
  Nuqi = Get<Sprite>();
  picture_ = 0;
  shownTime_ = 0;
  ShowPicture();
}

void nuqiAction1::ShowPicture() {
  const std::string number = std::to_string(picture_);
  if (Nuqi) Nuqi->spriteName = namePre + (picture_ < 10 ? "0" : "") + number;
}

void nuqiAction1::Update() {
  shownTime_ += Time::deltaTime;
  if (shownTime_ < 0.1f) return;
  shownTime_ = 0;
  // With a maxIndx of 3 the numbers run 0, 1, 2, 3, 1, 2, 3: the 0 comes only after enabling.
  if (++picture_ > maxIndx) picture_ -= maxIndx;
  ShowPicture();
}

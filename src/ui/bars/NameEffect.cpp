#include "ui/bars/NameEffect.h"

#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "fx/EffectManager.h"
#include "player/auto/PlayerAIeditor.h"
#include "ui/SmallWords.h"

void NameEffect::Awake() {
  lblName = object->GetBelow<Label>(true);
  spBg = object->GetBelow<Sprite>(true);
}

void NameEffect::SetDes(const std::string& des) { lblName->SetText(des); }
void NameEffect::SetColor(Color color) { lblName->color = color; }

void NameEffect::SetTarget(Handle<SceneObject> go) {
  followObj = go;
  bHasOwner = true;
}

void NameEffect::ShowNameEffUI(bool bShow) {
  if (spBg) spBg->SetEnabled(bShow && eType != NameEffType::NameType_Npc);
  if (lblName) lblName->SetEnabled(bShow);
}

void NameEffect::Update() {
  if (!followObj) {
    if (bHasOwner) Destroy(object);
    return;
  }
  if (PlayerAIeditor::isInMovieStory) return ShowNameEffUI(false);
  ShowNameEffUI(FollowOnScreen(object, followObj->Position() + vOffset));
}

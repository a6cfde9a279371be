#include "ui/bars/NameEffect.h"

#include <bit>

#include "app/AppGlobal.h"
#include "app/GameWorld.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "core/MessageDispatcher.h"
#include "core/MsgConst.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "engine/render/Camera.h"
#include "engine/scene/Time.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "features/city/CityAreas.h"
#include "features/city/NpcFunctionIcons.h"
#include "fx/EffectManager.h"
#include "ui/Holds.h"
#include "ui/SmallWords.h"
#include "ui/bars/PlayerProfile.h"
#include "ui/fight/FightUICommonControl.h"

void NameEffect::Awake() {
  lblName = object->GetBelow<Label>(true);
  spBg = object->GetBelow<Sprite>(true);
  ShowNameEffUI(false);  // until it has its place
  MessageDispatcher<MsgConst>::AddListener(MsgConst::Msg_LanguageWordsSwitch, On<&NameEffect::Write>(this));
}

void NameEffect::SetDes(const std::string& des) {
  des_ = des;
  Write();
}
void NameEffect::Write() { lblName->SetText(DataManager::CheckLanguageKey(des_) ? GetUIText(des_) : des_); }
void NameEffect::SetColor(Color color) { lblName->color = color; }

void NameEffect::SetTarget(Handle<SceneObject> go) {
  followObj = go;
  bHasOwner = true;
}

void NameEffect::ShowNameEffUI(bool bShow) {
  if (spBg) spBg->SetEnabled(bShow && eType != NameEffType::NameType_Npc);
  if (lblName) lblName->SetEnabled(bShow);
}

// Nobody is drawn right before the camera, or between it and the hero.
static bool IsInTheWay(const SceneObject& person) {
  const auto hero = AppGlobal::m_MainPlayer ? AppGlobal::m_MainPlayer->m_EntityGo : nullptr;
  if (!hero) return false;
  constexpr float kNear = 0.5f, kBefore = 0.85f, kBeside = 0.8f;  // of the way to the hero; the last in m at its end
  const Vector3 eye = AppGlobal::MCamera()->object->Position() - Vector3::up;  // as high above their middles
  const Vector3 way = hero->Position() - eye, part = person.Position() - eye;
  const float share = Vector3::Dot(part, way) / way.SqrLength();
  const bool isBefore = share > 0 && share < kBefore && (part - way * share).Length() < kBeside * share;
  return isBefore || part.Length() < kNear * way.Length();
}

void NameEffect::Update() {
  if (!followObj) {
    if (bHasOwner) Destroy(object);
    return;
  }
  const bool isWished = AppGlobal::ActiveGameWrold->IsShowPlayerBody && PlayerProfile::sGlobalShowSwitch;
  const bool isHidden = eType == NameEffType::NameType_Npc && (!isWished || CityAreas::IsOpening() || IsCityHidden());
  if (!FightUICommonControl::EnableUI || isHidden) return ShowNameEffUI(false);
  const bool isPerson = eType == NameEffType::NameType_Npc;
  const bool isSeen = FollowOnScreen(object, followObj->Position() + vOffset) && !(isPerson && IsInTheWay(*followObj));
  ShowNameEffUI(isSeen);
  if (isSeen && isPerson) MakeRoom();
}

// Whom the hero can talk to keeps the place of his name, title and icon.
static bool IsTaken(SceneObject& sibling, Vector3 place, float width) {
  constexpr float kBelow = 36, kAbove = 72;
  auto head = sibling.ActiveSelf() ? sibling.Get<NpcFunctionIconsControl>() : nullptr;
  if (!head || !head->lbl_name->Enabled()) return false;
  const Vector3 apart = place - sibling.localPosition;
  width += std::max(head->lbl_name->PrintedSize().x, head->lbl_title->PrintedSize().x);
  return std::abs(apart.x) < width / 2 && apart.y > -kBelow && apart.y < kAbove;
}

// People walk in groups. Where names would cover each other, that of the nearest stays, the next one stands above it,
// and the others wait until there has been room for a while. People pass each other all the time: names glide.
void NameEffect::MakeRoom() {
  constexpr float kLine = 18, kGap = 8, kSpeed = 120, kPatience = 0.3f;  // the last in s
  constexpr int32 kLines = 2;
  place_ = object->localPosition;
  distance_ = Vector3::Distance(AppGlobal::MCamera()->object->Position(), followObj->Position());
  uint32 taken = 0;  // a bit a line
  for (auto* sibling : object->Parent()->Children()) {
    if (IsTaken(*sibling, place_, lblName->PrintedSize().x + kGap)) taken = ~0u;
    auto other = sibling->Get<NameEffect>();
    if (!other || !other->lblName->Enabled() || other->distance_ >= distance_ || other->eType != eType) continue;
    const Vector3 apart = other->place_ - place_;
    const float width = (lblName->PrintedSize().x + other->lblName->PrintedSize().x) / 2 + kGap;
    if (std::abs(apart.x) < width && std::abs(apart.y) < kLine) taken |= 1u << other->line_;
  }
  line_ = std::countr_one(taken);
  if (line_ >= kLines) crowded_ = Time::time;
  if (Time::time - crowded_ < kPatience) return ShowNameEffUI(false);
  rise_ = Maths::MoveTowards(rise_, kLine * static_cast<float>(line_), kSpeed * Time::deltaTime);
  object->localPosition.y += rise_;
}

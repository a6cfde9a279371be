/*
 * Runs one health bar, either a normal one that follows a fighter's head or a boss's at a fixed
 * place. Init binds it to its unit and prepares one of the two kinds; from then on Update reads
 * the unit's health in each frame and goes on to UpdateNormal or UpdateBoss. Both let a trail
 * follow behind the slider after a change. When its unit is gone or dead, the bar takes itself out
 * of the manager's list and destroys itself, except that a dead hero's is only hidden. Bars find
 * each other through that list.
 */
#include "ui/bars/MonsterHpBarUI.h"

#include <algorithm>

#include "app/AppGlobal.h"
#include "battle/entity/EntityMonsterNormal.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/entries/EntryControl.h"
#include "battle/flow/BattleLogicManager.h"
#include "battle/skill/EnduranceView.h"
#include "battle/skill/EnduranceView4Boss.h"
#include "battle/unit/UnitMonsterInfo.h"
#include "battle/unit/UnitRoleInfo.h"
#include "content/ResourceManager.h"
#include "core/common/Typed.h"
#include "cs/cs_instance.pb.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/QualityColors.h"
#include "data/data_foe_tag.pb.h"
#include "data/data_monster_property.pb.h"
#include "engine/render/Camera.h"
#include "engine/scene/Time.h"
#include "engine/ui/Grid.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/Tween.h"
#include "engine/ui/UIRoot.h"
#include "engine/ui/controls/Slider.h"
#include "features/session/MultiplayManager.h"
#include "features/session/modes/NetworkTeamBattleClient.h"
#include "net/NetDataMgr.h"
#include "player/MotionState.h"
#include "ui/GameUIRoots.h"
#include "ui/Pictures.h"
#include "ui/SmallWords.h"
#include "ui/bars/MechanismBuffView.h"
#include "ui/bars/MonsterHpBarManager.h"
#include "ui/bars/ToughnessView.h"
#include "ui/fight/FightUICommonPanel.h"
#include "xml_data/data_XoqEmissionData.pb.h"

static constexpr float kShowTime = 15;  // s for which a wounded monster's bar stays
static constexpr float kTrailTime = 0.8f;
static constexpr int32 kEntryNames = 10;
static constexpr Color kNameColor{224 / 255.0f, 217 / 255.0f, 222 / 255.0f, 1};
static constexpr Color kHeroEndurance{0.42f, 0.8f, 0.5f, 1};  // as beside his player's face

// The filled share of a bar. Whoever lives has some of it left to be seen.
static float LifeOf(UnitBaseInfo& unit) {
  // 5 of 1000 would be 0.005 of the bar and is drawn as 0.02.
  constexpr float kLeast = 0.02f;
  return std::max(static_cast<float>(unit.Hp()) / static_cast<float>(unit.HpMax()), kLeast);
}

// Whoever looks like a player is called what that player has typed.
static std::string NameOf(UnitBaseInfo& unit) {
  auto info = dynamic_cast<UnitMonsterInfo*>(&unit);
  return info && !info->OtherRoleInfo ? GetUIText(unit.Name()) : CommonUtil::Typed(unit.Name());
}

static Color ColorOfCamp(Data::Camp camp) {
  switch (static_cast<int32>(camp)) {
    case 1: return {50 / 255.0f, 156 / 255.0f, 245 / 255.0f, 1};
    case 2: return {232 / 255.0f, 47 / 255.0f, 33 / 255.0f, 1};
    case 3: return {230 / 255.0f, 201 / 255.0f, 130 / 255.0f, 1};
    default: return kNameColor;
  }
}

// Normal and boss bars share this class but not all their parts: slNormalHpChange is used by the
// one kind, slHpChangeBoss by the other. Such parts are optional.
void MonsterHpBarUI::Fields(FieldList& f) {
  f("slider", slider)("EntryNameLab", EntryNameLab)("jobSpr", jobSpr)("content", content);
  f("MechanismBuff", MechanismBuff, Optional)("spNameNoraml", spNameNoraml, Optional);
  f("slNormalHpChange", slNormalHpChange, Optional)("enduranceView", CurEnduranceView, Optional);
  f("toughnessView", toughnessView, Optional)("weakSign", weakSign, Optional)("attackSign", attackSign, Optional);
  f("bossName", bossName, Optional)("ForeLightBoss", ForeLightBoss, Optional)("spNameBoss", spNameBoss, Optional);
  f("spTitleBoss", spTitleBoss, Optional)("slHpChangeBoss", slHpChangeBoss, Optional)("spFore", spFore, Optional);
  f("EntryNameTemplate", EntryNameTemplate, Optional)("EntryGrid", EntryGrid, Optional);
  f("enduranceView4Boss", CurEnduranceView4Boss, Optional);
}

void MonsterHpBarUI::Init(Handle<SceneObject> obj, Handle<UnitBaseInfo> p, bool flag,
                          Action<int32, int32> onStaggerHandler, Action<std::string> onStaggerExitHandler) {
  isBound_ = true;
  monster = obj;
  pro = p;
  IsBoss = flag;
  EntryNameLab->SetText(pro->EntryControl()->GetEntryName(kEntryNames));
  EntryNameLab->color = kNameColor;
  if (auto info = pro.As<UnitMonsterInfo>()) {
    OffSet.y = info->monsterProperty->height() + 0.3f;
    // Has to come before InitBoss and InitNormal, which read the name for their labels.
    if (pro->Name().empty()) pro->SetName(info->monsterProperty->name());
  } else {
    EntryNameLab->SetText("");
    OffSet.y = 2.3f;
  }
  if (IsBoss)
    InitBoss(onStaggerHandler, onStaggerExitHandler);
  else
    InitNormal(onStaggerExitHandler);
  slider->SetValue(1);
  content->SetActive(false);  // until it has its place
}

// "title.name": the name is a key again.
void MonsterHpBarUI::InitBoss(Action<int32, int32> onStagger, Action<std::string> onStaggerExit) {
  // NameOf gives the whole text first. If that is "a.b", the title is "a" and the name is the text
  // found under the key "b"; without a dot all of it is the name and the title stays empty.
  auto parts = Split(NameOf(*pro), '.');
  if (parts.size() > 1) {
    spTitleBoss->SetText(parts[0]);
    spNameBoss->SetText(GetUIText(parts[1]));
  } else {
    spTitleBoss->SetText("");
    spNameBoss->SetText(parts.empty() ? "" : parts[0]);
  }
  spTitleBoss->color = kNameColor;
  tweenBossBeHits = slider->object->GetAll<Tween>();
  CurEnduranceView4Boss->Init(pro, onStagger, onStaggerExit);
  if (!MultiplayManager::IsTeamBattle()) return;
  SetTeambattleMonsterEntry(kEntryNames);
  if (auto panel = GameUIRoots::Get<FightUICommonPanel>()) panel->ShowTeamBattleEntryPanel();
}

void MonsterHpBarUI::InitNormal(Action<std::string> onStaggerExit) {
  auto info = pro.As<UnitMonsterInfo>();
  // SetSlideIsShow does nothing if the state is the same already. Claiming that the bar is shown
  // makes the call really hide all its parts, whatever the prefab had switched on.
  slideIsShow = true;
  SetSlideIsShow(false);  // until it is wounded
  CurEnduranceView->Init(pro, static_cast<bool>(info), monster, onStaggerExit);
  toughnessView->Init(pro, static_cast<bool>(info));
  if (!info) CurEnduranceView->full.OuterBar->color = kHeroEndurance;
  const auto fighter = pro->owner.As<EntityMonsterNormal>();
  const bool isHero = fighter && fighter->isRoleMonster;
  spNameNoraml->color = isHero ? ColorOfCamp(pro->Kyv2NewCamp) : kNameColor;
  // Must be known before SetName, which puts the sign in front of the name of a hostile hero.
  isHostileHero_ = isHero && pro->Kyv2NewCamp == Data::CampENERMY;
  if (isHostileHero_) spNameNoraml->effectColor = kPaleEdge;
  SetName(NameOf(*pro));
}

// ---- Names and signs

// Not everybody sees that a name is red.
void MonsterHpBarUI::SetName(const std::string& name) {
  (IsBoss ? spNameBoss : spNameNoraml)->SetText((isHostileHero_ ? "☠ " : "") + name);
}

void MonsterHpBarUI::SetEntryNameAndTag() {
  if (IsBoss && MultiplayManager::IsTeamBattle()) SetTeambattleMonsterEntry(kEntryNames);
  EntryNameLab->SetText(pro->EntryControl()->GetEntryName(kEntryNames));
  ShowTag();
}

// "atlas;picture" of the row of the monster's tag.
void MonsterHpBarUI::ShowTag() {
  auto fighter = pro->owner.As<EntityMonsterNormal>();
  auto tag = fighter ? DataManager::Instance()->GetFoeTag(fighter->monsterTag) : nullptr;
  if (!tag) {
    Show(jobSpr, false);
    // UpdateBoss shows the picture whenever it has a name, so hiding it alone wouldn't last there.
    jobSpr->spriteName.clear();
    return;
  }
  auto parts = Split(tag->job_icon(), ';');
  if (parts.size() < 2) return;
  jobSpr->color = Color::white;
  CommonUtil::LoadSprite(parts[0], parts[1], jobSpr);
}

// Names the monster's affixes, a label for each.
void MonsterHpBarUI::SetTeambattleMonsterEntry(int32 count) {
  // In a team battle both InitBoss and SetEntryNameAndTag come here. Without this check the second
  // call would add each label again.
  if (EntryGrid->object->ChildCount() > 0) return;
  Show(EntryNameLab, false);
  Show(EntryGrid, true);
  for (auto& name : pro->EntryControl()->EntryNames(count)) {
    auto label = AddChild(EntryGrid->object, EntryNameTemplate);
    label->localScale = {0.5f, 0.5f, 1};
    label->GetBelow<Label>(true)->SetText(name);
  }
  EntryGrid->Reposition();
}

Handle<SceneObject> MonsterHpBarUI::Sign(HPBarSignType type) const {
  return type == HPBarSignType::Attack ? attackSign : type == HPBarSignType::Weak ? weakSign : nullptr;
}

// Shows one sign at a time, ranked by the order of the enum's values: a new one must rank above
// the current one to replace it. Hiding counts only for the sign that is current, so a late call
// for one already replaced changes nothing.
void MonsterHpBarUI::SetSign(HPBarSignType type, bool show) {
  if (IsBoss) return;
  if (show) {
    if (curSignType >= type) return;
    Show(Sign(curSignType), false);
    if (!Sign(type)) return;
    curSignType = type;
    Show(Sign(type), true);
  } else if (curSignType == type) {
    curSignType = HPBarSignType::None;
    Show(Sign(type), false);
  }
}

void MonsterHpBarUI::UpdateBuffPic(bool state, Handle<SceneObject> buff_pic) {
  Show(EntryGrid, true);
  if (state) buff_pic->SetParent(EntryGrid->object, false);
  EntryGrid->Reposition();
}

// Scales instead of switching content off, because the update switches content on and off by its
// own rules and would undo that.
void MonsterHpBarUI::EnableHpbar(bool enable) { content->localScale = enable ? Vector3::one : Vector3::zero; }

Handle<MechanismBuffView> MonsterHpBarUI::AddMechanismBuffViewBar(Handle<EntityBase> entity,
                                                                  Handle<BuffItemCtrl> buffCtrl, int32 buffType) {
  // The bar has a single view of this sort. Another call binds the same view anew and returns it
  // again.
  MechanismBuff->Init(entity, buffCtrl, buffType);
  return MechanismBuff;
}

// ---- Every frame

void MonsterHpBarUI::Update() {
  if (!isBound_ || !MonsterHpBarManager::Exists()) return;  // only there to be copied, or the fight is over
  const bool isDead = pro && (pro->Hp() < 1 || pro->IsDie);
  if (isDead && monster && pro.As<UnitRoleInfo>()) return content->SetActive(false);  // heroes come back
  if (!pro || !monster || isDead) {
    // The manager has to hear of it before the object goes, so that it can drop the bar from its
    // list and give a boss's place to the next one.
    MonsterHpBarManager::Instance()->CloseHpBar(this);
    return Destroy(object);
  }
  if (IsBoss)
    UpdateBoss();
  else
    UpdateNormal();
}

// Takes the new share and tells whether it differs from the last one. In frames without a change
// it only lets the remaining time run down, and clears the gap in the frame after it has reached
// 0.
bool MonsterHpBarUI::Trail::Follow(float share) {
  if (cur != share) {
    // What is left of an earlier gap is carried over, weighted by the time remaining, so quick
    // blows add up. A fall from 1 to 0.8 gives 0.2; if 0.4 s remain at a further fall to 0.7, the
    // gap becomes 0.2 * 0.4 + 0.1 = 0.18.
    temp = temp * remaining + (cur - share);
    cur = share;
    remaining = kTrailTime;
    return true;
  }
  if (remaining > 0)
    remaining = std::max(0.0f, remaining - Time::deltaTime);
  else
    temp = 0;
  return false;
}

void MonsterHpBarUI::SetSlideIsShow(bool show) {
  if (slideIsShow == show) return;
  slideIsShow = show;
  Show(spNameNoraml, show);
  Show(slider, show);
  Show(slNormalHpChange, show);
  Show(toughnessView, show);
  Show(EntryNameLab, show);
  Show(jobSpr, show);
}

// Who rides sits far above his place on the ground.
static Vector3 AboveHead(const UnitBaseInfo& unit, Vector3 usual) {
  constexpr float kAbove = 0.5f;
  auto hero = unit.owner.As<EntityPlayerMain>();
  if (!hero || hero->CurrentMotionState != MotionState::RIDING) return usual;
  auto head = hero->m_EntityGo->FindBelow("Bip001 Head");
  return head ? head->Position() + Vector3::up * kAbove : usual;
}

void MonsterHpBarUI::UpdateNormal() {
  if (auto camera = AppGlobal::MCamera()) {  // a cutscene has its own
    const float distance = (camera->object->Position() - monster->Position()).Length();
    // Bars shrink with distance: scale 2 at 3 units, 0.65 at 20, and 1.325 halfway at 11.5. It is
    // set before the position, because the steps below reckon the bar's size from it.
    object->localScale = Vector3::one * Maths::Lerp(0.65f, 2, (20 - distance) / 17);
  }
  bool isSeen =
      !MonsterHpBarManager::Instance()->isQTE && FollowOnScreen(object, AboveHead(*pro, monster->Position() + OffSet));
  if (isSeen) {
    // Whose head is above the display keeps his at its edge.
    float& y = object->localPosition.y;
    y = std::min(y, UIRoot::DisplaySize().y / 2 - Top() * object->localScale.x - 1);
    // The order matters: first the edge of the display, then the other bars, then the cards.
    // IsNamedAbove and IsCovered need the position that results from all three.
    MakeRoom();
    EvadeCards();
    constexpr float kSteady = 0.15f;  // s: names don't blink where foes pass each other
    const bool isNamed = !IsNamedAbove();
    // As long as the name is as it should be, the wait is filled up again. A different wish must
    // last for 0.15 s, about ten frames at 60 a second, before the name switches. While the bar is
    // hidden the name follows at once and no wait is left over for its return.
    if (spNameNoraml->Enabled() == isNamed || !slideIsShow || (steady_ -= Time::deltaTime) < 0) {
      steady_ = slideIsShow ? kSteady : 0;
      spNameNoraml->SetEnabled(isNamed);
    }
  }
  isSeen = isSeen && !IsCovered();
  if (content->ActiveSelf() != isSeen) content->SetActive(isSeen);
  // Out of sight, the trail and the counters stand still. Health lost meanwhile is noticed in the
  // first frame in which the bar is seen again.
  if (!isSeen) return;

  const int32 hp = pro->Hp();
  const float share = LifeOf(*pro);
  auto info = pro.As<UnitMonsterInfo>();
  auto showEndurance = [this](bool show) {
    if (CurEnduranceView && CurEnduranceView->object->ActiveSelf() != show) CurEnduranceView->object->SetActive(show);
  };
  slider->SetValue(share);
  if (share >= 1) {
    // At full health there is nothing to trail, so a gap from before the healing doesn't show up
    // at the next wound.
    trail_ = {};
    SetSlideIsShow(!info || info->IsNpcMonster);  // whoever fights beside one has a name from the start
    return showEndurance(false);
  }
  nowShowTime += Time::deltaTime;
  if (hp != lastHp) {
    lastHp = hp;
    nowShowTime = 0;
  }
  trail_.Follow(slider->Value());
  slNormalHpChange->SetValue(trail_.Length());
  if (!slideIsShow) {
    SetSlideIsShow(nowShowTime < kShowTime);
    MakeRoom();  // from its first frame on
    // Its name waits until those have come whom the same blow has struck.
    spNameNoraml->SetEnabled(false);
  }
  // Among monsters only the elite show their endurance; a hero's appears together with the rest of
  // the bar.
  showEndurance(info ? info->IsElite() : slideIsShow);
}

// Of several bosses the locked one is shown, else the first.
bool MonsterHpBarUI::IsChosenBoss() const {
  auto& bars = MonsterHpBarManager::Instance()->MonsterHpBarList();
  auto isOfBoss = [](auto& bar) { return bar && bar->IsBoss; };
  if (auto locked = BattleLogicManager::Instance()->NowLockTarget().As<EntityMonsterNormal>()) {
    // With a single boss the lock doesn't matter: his bar stays while a lesser monster is locked.
    if (std::count_if(bars.begin(), bars.end(), isOfBoss) < 2) return true;
    // Compares the kind, not the entity, so two bosses with the same property_id are shown
    // together.
    return locked->monsterInfo->property_id == pro->property_id;
  }
  // The list is in the order of arrival, so without a locked monster the earliest boss who still
  // has a bar is shown.
  auto first = std::find_if(bars.begin(), bars.end(), isOfBoss);
  return first == bars.end() || first->Get() == this;
}

// A team sees it as long as one of them fights, and in the trial always.
bool MonsterHpBarUI::BossIsSeen() const {
  const bool isShown = !MonsterHpBarManager::Instance()->isQTE;
  // Comes before the question of isQTE, so these levels show the bar even then. The team's rule
  // below doesn't ask for it either.
  if (RelaySceneClient::Instance && DataManager::Instance()->GetCurrentInstType() == Proto::CS::IT_Active) return true;
  if (!MultiplayManager::IsTeamBattle() || !AppGlobal::m_MainPlayer) return isShown;
  return !AppGlobal::m_MainPlayer->roleInfo->IsDie ||
         RelaySceneClient::Instance.As<NetworkTeamBattleClient>()->BattlePlayerCount() > 0;
}

void MonsterHpBarUI::UpdateBoss() {
  // Copied in each frame, so a new place given by the manager takes effect without any further
  // call.
  object->localPosition = place->localPosition;
  auto show = [](auto& thing, bool on) {
    if (thing && thing->ActiveSelf() != on) thing->SetActive(on);
  };
  const bool isSeen = IsChosenBoss() && BossIsSeen(), isAlone = !MultiplayManager::IsTeamBattle();
  show(content, isSeen);
  if (!isSeen) return;
  show(jobSpr->object, isAlone && !jobSpr->spriteName.empty());
  show(EntryNameLab->object, isAlone);

  slider->SetValue(LifeOf(*pro));
  const auto width = static_cast<float>(spFore->Width());
  // Puts the light at the end of the filled part, measured from the middle of the bar: with a
  // width of 400 and a value of 0.75 it stands at 300 - 200 = 100.
  ForeLightBoss->localPosition = {slider->Value() * width - width / 2, slHpChangeBoss->object->localPosition.y, 0};
  // The tweens start over at each change, even if they are still running from the last blow.
  // Changes below 2% of life aren't seen here, as LifeOf gives 0.02 for all of them.
  if (trail_.Follow(slider->Value()))
    for (auto& tween : tweenBossBeHits) {
      tween->ResetToBeginning();
      tween->PlayForward();
    }
  slHpChangeBoss->SetValue(trail_.Length());
  // The light stays while the trail has time left, that is for kTrailTime after the last change.
  show(ForeLightBoss, trail_.remaining > 0);
}

/*
 * Fills and drives the card, from its texts and pictures to the press that summons. ShowUI takes
 * its colours from ShowCamp, then fills one of two lower parts: the treasure cost for camp 1, or
 * the possible rewards for other camps. While the card is enabled, Update refreshes the cost and
 * the key hint and fills the ring of a held icon. A click and a full ring both end in Summon,
 * which starts a routine of FightUICommonPanel. CloseUI ends a hold together with the card.
 */
#include "ui/fight/SoulUIControl.h"

#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "battle/flow/BattleSceneManager.h"
#include "com/com_role.pb.h"
#include "core/ExUIEvent.h"
#include "core/TransformExtension.h"
#include "core/common/Typed.h"
#include "core/ex/Parse.h"
#include "cs/cs_login.pb.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/QualityColors.h"
#include "data/data_abyss.pb.h"
#include "data/data_abyss_monster_group.pb.h"
#include "data/data_camp_info.pb.h"
#include "data/data_equip.pb.h"
#include "data/data_foe.pb.h"
#include "data/data_instance.pb.h"
#include "data/data_monster_property.pb.h"
#include "data/data_rolecombat_reward.pb.h"
#include "data/rows/Icons.h"
#include "engine/scene/Time.h"
#include "engine/ui/Label.h"
#include "engine/ui/Widgets.h"
#include "features/items/ItemShowCompent.h"
#include "lang/Text.h"
#include "net/NetDataMgr.h"
#include "player/input/CustomInputManager.h"
#include "ui/GameUIRoots.h"
#include "ui/Pictures.h"
#include "ui/SmallWords.h"
#include "ui/fight/FightUICommonControl.h"
#include "ui/fight/FightUICommonPanel.h"
#include "ui/fight/Parts.h"

void SoulUIControl::Fields(FieldList& f) {
  UIControlBase::Fields(f);
  f("infoRoot", infoRoot)("icon", icon)("Icon_item", Icon_item)("costObj", costObj)("abyssGraveSp", abyssGraveSp);
  f("fillSp", fillSp)("iconBig_bell", iconBig_bell)("nameBg", nameBg)("nameBgDot", nameBgDot);
  // KeyBoard alone may be missing, so SetTips tests it before use; the other fields are used
  // without a test.
  f("KeyBoard", KeyBoard, Optional)("typeName", typeName)("campName", campName)("m_level", m_level)("m_name", m_name);
  f("costNum", costNum)("iGrid", iGrid);
}

// ---- What it shows

void SoulUIControl::ShowCamp(size_t look) {
  static const struct {
    const char* type;
    Color color;
    const char *big, *background, *dot;
  } kLooks[] = {
      {"UIZhanSoul_zhanhun", Color(0.13f, 0.55f, 0.91f), "Pic_HallOfValor", "Pic_huode_BG_Blue", "Pic_huode_Icon_Blue"},
      {"UIZhanSoul_kuanghun", Color(0.91f, 0.18f, 0.13f), "Pic_DemonWolfAbyss", "Pic_huode_BG_Hong",
       "Pic_huode_Icon_Hong"},
      {"UIZhanSoul_zhihun", Color(0.89f, 0.67f, 0.4f), "", "Pic_huode_BG_Yellow", "Pic_huode_Icon_Cheng"}};
  // ShowUI passes camp - 1 as an unsigned number. Camp 0 thus wraps to a huge index and leaves
  // here, as camp 4 does with index 3, and the card keeps the look it had.
  if (look >= std::size(kLooks)) return;
  auto& [type, color, big, background, dot] = kLooks[look];
  typeName->SetText(GetUIText(type));
  for (auto& label : {typeName, m_name}) {
    label->color = color;
    // The red look alone is outlined. The others must set None, since the same labels would
    // otherwise keep the outline from a red card shown before.
    label->effect = look == 1 ? LabelEffect::Outline : LabelEffect::None;
    label->effectColor = kPaleEdge;
  }
  // The yellow look names no big picture, so the sprite keeps the one it has.
  if (*big) iconBig_bell->spriteName = big;
  nameBg->spriteName = background;
  nameBgDot->spriteName = dot;
}

// Who rises from a grave that leads deeper: monsters, not its hero.
static Ptr<Data::AbyssMonsterGroup> AbyssMonsters() {
  auto data = DataManager::Instance();
  auto abyss = data->GetAbyssBydifficlut(Store()->InstEnterData()->monster_level());
  return abyss ? data->GetAbyssMonsterGroupByid(abyss->monstergrop_id()) : nullptr;
}

void SoulUIControl::ShowUI(Shared<Proto::CS::OtherRoleInfoRes> foe, int32 camp, int32 SacrificeSavior,
                           bool isAbyssGrave) {
  // Without role info nothing is touched: a card that is open stays open with its old contents.
  if (!foe || !foe->has_roleinfo()) return;
  auto& role = foe->roleinfo();
  auto data = DataManager::Instance();
  auto campRow = data->GetCampInfoByCamp(role.camp());
  campName->SetText(GetUIText("UIZhanSoul_camp") +
                    (campRow ? GetUIText(campRow->camp_name()) : GetUIText("UIZhanSoul_none")));
  ShowCamp(static_cast<size_t>(camp - 1));
  abyssGraveSp->SetActive(isAbyssGrave);
  // This has to come before ShowCost below, which returns early while costObj isn't active in the
  // hierarchy.
  object->SetActive(true);
  infoRoot->SetActive(true);  // a boss has none
  m_level->SetText("Lv." +
                   NetDataMgr::GetLevelShow_2(role.level(), role.top_level(), "[FFFFFF]", "[FFFFFF]", "[91b9ff]"));
  m_name->SetText(CommonUtil::Typed(role.name()));
  Show(campName, !isAbyssGrave);
  Show(m_level, !isAbyssGrave);
  // A grave replaces the name set above with that of its monster and adds sametimemount: a value
  // of 3 puts "×3" after it.
  if (isAbyssGrave) {
    auto foes = data->GetFoeItem(AbyssMonsters()->battle_id());
    m_name->SetText(GetUIText(data->GetMonsterProperty(foes->roleid())->name()) + "×" +
                    std::to_string(foes->sametimemount()));
  }
  // Icons of the last showing go in either case, as camp 1 adds none and would otherwise keep
  // them.
  TransformExtension::DestroyAllChild(iGrid->object);
  costObj->SetActive(camp == 1);
  camp == 1 ? ShowCost() : ShowRewards(role.level(), SacrificeSavior, isAbyssGrave);
}

// It may change while he stands there: once a boss has come, some bells are free.
void SoulUIControl::ShowCost() {
  auto panel = GameUIRoots::Get<FightUICommonPanel>();
  // Update calls this each frame, so it leaves at once for the camps whose costObj is hidden.
  if (!panel || !costObj->ActiveInHierarchy()) return;
  // TreasureChange is negative for a price: -3 shows as "x3", and counts as a lack while
  // TreasureNum is below 3.
  const int32 cost = -panel->TreasureChange();
  costNum->SetText("x" + std::to_string(cost));
  ShowLack(costNum, BattleSceneManager::Instance()->TreasureNum() < cost);
}

void SoulUIControl::ShowRewards(int32 level, int32 SacrificeSavior, bool isAbyssGrave) {
  // Indexed by wear_pos: 3 gives the helmet, and a value past the end gives an empty name.
  static constexpr const char* kPlaces[] = {"",
                                            "Icon_Arms",
                                            "Icon_SacredObject",
                                            "Icon_Helmet",
                                            "Icon_Armor",
                                            "Icon_CombaBboots",
                                            "Icon_Accessories",
                                            "Icon_Deputy",
                                            "Icon_Remains",
                                            "Icon_Chaos",
                                            "Icon_LivingThing"};
  auto data = DataManager::Instance();
  auto reward = data->GetRolecombatReward(level);
  if (!reward) return;
  auto addIcon = [&] {
    auto item = Icon_item->Copy(iGrid->object);
    // The template is hidden at the end of this method, so each copy is switched on by itself.
    item->SetActive(true);
    return std::pair(item->Child(0)->Get<Sprite>(), item->Get<Sprite>());
  };
  const int32 item = SacrificeSavior == 1 ? 1139 : SacrificeSavior == 2 ? 1140 : 0;
  auto [first, firstFrame] = addIcon();
  ItemShowCompent::UpdateItemIcon(item, first, firstFrame);

  std::string drops = reward->dropshow();
  if (isAbyssGrave) drops = AbyssMonsters()->dropshow();
  const bool isByPlace = !isAbyssGrave && reward->type() != 0;
  for (auto& id : Split(drops, ',')) {
    auto equip = data->GetEquipInfo(Ex::ParseInt(id));
    // This test comes before addIcon, so an id without an equipment row leaves no empty slot in
    // the grid.
    if (!equip) continue;
    auto [picture, frame] = addIcon();
    ItemShowCompent::UpdateItemIcon(picture, IconRes(*equip), frame, equip->quality());
    const auto place = static_cast<size_t>(equip->wear_pos());
    if (isByPlace)
      CommonUtil::LoadSprite("Prefab/UI/$SacrificeSaviorScreen/SacrificeSaviorAtlas.prefab",
                             place < std::size(kPlaces) ? kPlaces[place] : "", picture);
  }
  Icon_item->SetActive(false);
  iGrid->Reposition();
}

void SoulUIControl::ShowBossUI() {
  ShowCamp(1);
  abyssGraveSp->SetActive(false);
  object->SetActive(true);
  infoRoot->SetActive(false);
}

void SoulUIControl::CloseUI() {
  object->SetActive(false);
  Release();
}

// ---- Presses

void SoulUIControl::OnEnable() {
  BindPress(object, On<&SoulUIControl::Click>(this));
  BindPress(icon, On<&SoulUIControl::OnPressedSoul>(this));
  // Update adds to whatever the ring holds, so it must start empty.
  fillSp->fillAmount = 0;
  SetTips();
}

// A gamepad has one button for both: amid a fight it only calls who helps.
bool SoulUIControl::IsKeyForMove() const {
  // For camp 1 the key still summons amid a fight; without a panel it isn't taken for moving
  // either.
  const auto panel = GameUIRoots::Get<FightUICommonPanel>();
  return fight::IsSubmitForMove() && panel && panel->curreCamp != 1 &&
         BattleSceneManager::Instance()->HaveBattleEntiy();
}

void SoulUIControl::SetTips() {
  if (!KeyBoard) return;
  KeyBoard->spriteName = CustomInputManager::Instance()->KeyCap(InputEventId::Submit);
  KeyBoard->SetEnabled(!KeyBoard->spriteName.empty() && !IsKeyForMove());
}

// A second press doesn't bring a second soul.
void SoulUIControl::Summon() {
  auto panel = GameUIRoots::Get<FightUICommonPanel>();
  // The routine starts on the panel's control, not on this one. While summoning_ is set, a click
  // and a full ring do nothing more.
  if (panel && !summoning_) summoning_ = panel->control->StartRoutine(panel->ShowEffect());
}

void SoulUIControl::Click(Handle<SceneObject>, bool bPress) {
  if (bPress) Summon();
}

void SoulUIControl::OnPressedSoul(Handle<SceneObject>, bool bPress) {
  if (!bPress) return Release();
  isHeld_ = true;
  SoundManager::PlayUIBGM(UISoundID::SummonBtn, true);
  if (auto move = icon->Get<PositionTween>()) move->PlayForward();
}

void SoulUIControl::Release() {
  // CloseUI calls this without a hold, too. The exchange sees to it that the UI music is stopped
  // only if a hold on this card began it, and only once.
  if (std::exchange(isHeld_, false)) SoundManager::StopBGM(eBGMType::eBGMType_UIBGM);
  fillSp->fillAmount = 0;
  if (auto move = icon->Get<PositionTween>()) move->SetEnabled(false);
}

void SoulUIControl::Update() {
  // Cost and hint come before the early return, as they must follow the fight when nothing is
  // held.
  ShowCost();
  SetTips();
  // A full ring stays full until Release, so one hold calls Summon once.
  if (!isHeld_ || fillSp->fillAmount >= 1) return;
  constexpr float kFull = 0.6f;  // s
  // At 60 frames a second each frame adds about 0.0167 / 0.6 = 0.028, which fills the ring in some
  // 36 frames. Unscaled time keeps that pace when the game is slowed or halted.
  fillSp->fillAmount = std::min(fillSp->fillAmount + Time::unscaledDeltaTime / kFull, 1.0f);
  if (fillSp->fillAmount >= 1) Summon();
}

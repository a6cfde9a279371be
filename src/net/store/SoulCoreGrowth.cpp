// What becomes of soul cores, as the server tells it, and how the screens go on.
#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "com/com_role.pb.h"
#include "core/QevPlayerPrefs.h"
#include "core/TimerBehaviour.h"
#include "core/ex/Parse.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/TableEnums.h"
#include "data/data_soulcore.pb.h"
#include "data/data_soulcore_exp.pb.h"
#include "features/soulcores/SoulCoreItemVo.h"
#include "features/soulcores/bag/SoulCoreBagScreen.h"
#include "features/soulcores/growth/SoulCoreGrowPanel.h"
#include "features/soulcores/growth/SoulCoreLevelUpScreen.h"
#include "net/NetDataMgr.h"
#include "net/records/OldCacheRoleInfo.h"
#include "net/records/SoulCores.h"
#include "net/records/SoulCoresAsked.h"
#include "net/send/Quests.h"
#include "net/store/Owned.h"
#include "ui/GameUIRoots.h"
#include "ui/UISuspendTextMgr.h"
#include "ui/redpoints/RedPointManager.h"

using Core = Shared<SoulCoreItemVo>;
using enum SoulCorepBagPanelType;

namespace {

// Runs on the screen, if it is still open; its answers come late at times.
template <class F>
void OnScreen(F run) {
  // With the bag screen closed, run is skipped without a word, so put nothing but display work in
  // these callbacks and change the stored data outside them.
  if (auto screen = GameUIRoots::Get<SoulCoreBagScreen>()) run(*screen);
}
// The panel that shows this core's growth, if the player is still there.
Handle<SoulCoreBagCultivate> PanelsOf(int32 core) {
  auto screen = GameUIRoots::Get<SoulCoreBagScreen>();
  // The result is null when the bag screen is closed, when it holds no growth panels, or when they
  // show another core. Each caller tests it before touching a panel, because the answer may arrive
  // after the player has moved on.
  auto panels = screen ? screen->mSoulCoreCultivate : nullptr;
  return panels && panels->IsGrowing(core) ? panels : nullptr;
}
void RefreshPanel(int32 core) {
  if (auto panels = PanelsOf(core)) panels->Panel()->UpdatePanel();
}
void UpdateScreen(const Core& core) {
  OnScreen([&](auto& screen) { screen.UpdateSoulcoreScreen(core, false); });
}

// Switches the effects on and arranges for them to go off again. The timer has a fixed name so
// that a second growth can remove the one still running. Otherwise the older timer would fire in
// the middle of the newer effect and end it early. The callback looks the screen up afresh instead
// of keeping a reference, since the screen may be closed by then.
void ShowGrowth() {
  constexpr const char* kTimer = "ShowSoulCoreGrowupEffs";
  auto show = [](bool on) { OnScreen([on](auto& screen) { screen.ShowGrowupEffects(on); }); };
  show(true);
  TimerBehaviour::Instance()->RemoveTimer(kTimer);
  TimerBehaviour::After(
      1, [show] { show(false); }, false, kTimer);
}

void ShowResult(GrowUpType type) {
  Handle<SceneObject> panel;
  OnScreen([&](auto& screen) { panel = screen.mPanelRoot; });
  // Type and panel are stored statically before the screen opens, so this call has to stay ahead
  // of Open. The panel is null if the bag screen is gone.
  SoulCoreLevelUpScreen::SetGrowUpType(type, panel);
  GameUIRoots::Open<SoulCoreLevelUpScreen>();
}

// "3,text;5,text": the stars that bring a part of its story.
void MarkStory(const SoulCoreItemVo& core, int32 oldStar, int32 star) {
  // Without a higher star there is nothing to announce, and the text need not be split.
  if (oldStar >= star) return;
  for (auto& part : Split(core.sData->record_desc(), ';')) {
    const auto fields = Split(part, ',');
    // A part without a comma counts as star 0, which the next test drops for any old star from 0
    // up.
    const int32 needed = fields.size() < 2 ? 0 : Ex::ParseInt(fields[0]);
    if (needed <= oldStar || needed > star) continue;
    // One mark per core is enough, so the first match ends the search. With "3,text;5,text" and a
    // rise from 2 to 5, the part for 3 sets the mark and the part for 5 is not looked at.
    return RedPointManager::Instance()->SoulCoreRedPointState().AddPoint(core.sInfo->Id, SoulCoreRedPointPos::Story);
  }
}

void ShowNewSkills(const Data::Soulcore& row, int32 oldStar, int32 star) {
  if (row.skill1_id() < 1 && row.skill2_id() < 1 && row.skill3_id() < 1) return;
  const int32 stars[] = {row.skill1_star(), row.skill2_star(), row.skill3_star(),
                         row.skill4_star(), row.skill5_star(), row.skill6_star()};
  std::vector<int32> unlocked;
  // A skill counts as new if its star lies above the old one and at or below the new one. With
  // skill stars 1, 3, 5 and a rise from 1 to 3, index 1 alone is reported. The screen gets indices
  // from 0, not skill ids.
  for (int32 i = 0; i < 6; i++)
    if (stars[i] > oldStar && stars[i] <= star) unlocked.push_back(i);
  if (!unlocked.empty()) OnScreen([&](auto& screen) { screen.ShowSkillUnlockEffects(unlocked); });
}

bool IsOpen(FunctionType function) { return DataManager::Instance()->IsFunctionOpen(function); }

}  // namespace

// ---- Coming and going

void NetDataMgr::HandleRoleSoulCoreGet(const std::vector<Shared<SoulCoreInfo>>& cores) {
  for (auto& info : cores) {
    auto row = DataManager::Instance()->GetSoulcoreInfo(info->DataId);
    // A core already held is skipped, not refreshed. Adding it again would put it twice into the
    // list of all, where AddCore appends without looking for doubles. A core whose row the tables
    // lack is left out too, so sData is set for each core added here.
    if (row && !SoulCoreBagitems_.contains(info->Id))
      LstSoulCoreBagOrderAssistAdd(MakeShared<SoulCoreItemVo>(SoulCoreItemVo{info, row}));
  }
  // Sorted once after the loop, because adding just appends.
  LstSoulCoreBagOrderAssistSort();
  TellOwned();
  TellHandbook();
}

void NetDataMgr::HandleRoleSoulCoreDelete(const std::vector<int32>& ids) {
  // Ids that the bag doesn't hold are passed over, since the deletion looks its core up with at().
  // That also covers an id named twice: the first pass removes it and the second finds nothing.
  for (int32 id : ids)
    if (SoulCoreBagitems_.contains(id)) LstSoulCoreBagOrderAssistDelete(id);
  LstSoulCoreBagOrderAssistSort();
  auto marks = RedPointManager::Instance();  // the page of the core that has used them up shows them at once
  marks->CheckEquipSoulCoreCanUpgrade();
  marks->CheckEquipSoulCoreCanLvUp();
  TellOwned();
}

// Takes the cores that were broken down out of the bag. The reply only tells the gains.
void NetDataMgr::HandleRoleSoulCoreFenJie(const Map<int32, int32>& paybacks) {
  // The ids come from the record of the request, so it must still hold them when this reply
  // arrives.
  HandleRoleSoulCoreDelete(SoulCoresAsked::Open().resolved);
  if (SoulCoreBagCultivate::sCultivatePanelType == SoulCoreMultiResolve)
    OnScreen([](auto& screen) { screen.mSoulCoreCultivate->CloseWithTitle(); });
  UpdateScreen(nullptr);
  OnScreen([&](auto& screen) { screen.SoulCoreResolveGainShow(paybacks); });
}

void NetDataMgr::HandleRoleSoulCoreProtected(int32 id, bool protect) {
  // IsFree reads this flag, so the change decides whether the core is offered as material the next
  // time the lists are filled.
  if (auto core = GetSoulCoreBagItemVoById(id)) core->sInfo->protect = protect;
  OnScreen([=](auto& screen) { screen.ShowProtected(id, protect); });
}

// ---- Growth

// What all ways have in common. Absent: the role doesn't have that core.
Core NetDataMgr::TakeGrownCore(Shared<SoulCoreInfo> info) {
  // Compares the stored core with the server's new state, shows what was gained, then stores the
  // new state. All comparisons must come before sInfo is replaced, as the old star and level are
  // gone afterwards. The SoulCoreItemVo object itself stays the same, so the lists that point to
  // it see the new values at once, though their order changes only with the next sort.
  auto core = info ? GetSoulCoreBagItemVoById(info->Id) : nullptr;
  if (!core) return nullptr;
  const int32 oldStar = core->sInfo->StarLv;
  MarkStory(*core, oldStar, info->StarLv);
  ShowNewSkills(*core->sData, oldStar, info->StarLv);
  if (core->sInfo->Lv < info->Lv) ShowGrowth();
  core->sInfo = info;
  // Growth can turn a core into another row of the table. If the tables lack the new row, the old
  // one stays, so sData doesn't become null.
  if (info->DataId != core->sData->id()) {
    SoundManager::PlayUISound(UISoundID::SoulCherishUp);
    if (auto row = DataManager::Instance()->GetSoulcoreInfo(info->DataId)) core->sData = row;
  }
  return core;
}

void NetDataMgr::HandleRoleSoulCoreUpgrade(Shared<SoulCoreInfo> info) {
  auto old = info ? GetSoulCoreBagItemVoById(info->Id) : nullptr;
  if (!old) return;
  // Copied now because old and core below are the same object, and TakeGrownCore replaces its
  // sInfo. Read later, the level would equal the new one and no rise would be noticed. The
  // snapshot for OldCacheRoleInfo has to precede that call for the same reason.
  const int32 oldLevel = old->sInfo->Lv;
  OldCacheRoleInfo()->SetBeforeSoulCoreInfo(*old);
  auto core = TakeGrownCore(info);
  // The materials leave the bag before the screen and panel are refreshed, so that neither shows
  // cores that are used up.
  HandleRoleSoulCoreDelete(SoulCoresAsked::Open().TakeMaterials(info->Id));
  UpdateScreen(core);
  ShowAfterLevels(*info);
  // Experience may have been gained without a full level. Then the attributes are updated, but no
  // result screen opens.
  if (oldLevel >= info->Lv) return UpdateRoleAttrs();
  if (isLimitState) return;
  UpdateRoleAttrInLvUp();
  ShowResult(GrowUpType::SoulCore_LevelUp);
}

// The panel for the next step: more levels, a star, sublimation, or none.
void NetDataMgr::ShowAfterLevels(const SoulCoreInfo& info) {
  auto panels = PanelsOf(info.Id);
  if (!panels) return;
  auto tables = DataManager::Instance();
  const int32 quality = soulCoreSelect->sData->quality();
  // The panel stays if the next level has a price, or if this quality has no further star. The
  // first level row of the next star is sought at ten times that star: from star 2 it is star 3,
  // level 30.
  auto here = tables->GetSoulcoreExpInfo(info.StarLv, info.Lv, quality);
  if ((here && here->upgrade_exp() > 0) || !tables->GetSoulcoreExpInfo(info.StarLv + 1, 10 * info.StarLv + 10, quality))
    return panels->Panel()->UpdatePanel();
  const bool isStarOpen = tables->IsSoulcoreStarOpen(info.StarLv + 1, RoleBaseInfo->level(), RoleBaseInfo->top_level());
  // Raise decides between the two star panels: 0 leads to the breach, 1 to sublimation if
  // CanSublimate agrees. Whatever fits neither, or a star the role's levels don't open yet, closes
  // the panel.
  if (isStarOpen && info.Raise == 0 && IsOpen(FunctionType::SoulCoreSublime))
    return panels->UpdateCultivatePanel(SoulCoreBreach);
  if (isStarOpen && CanSublimate(info)) return panels->UpdateCultivatePanel(SoulCoreSublimation);
  panels->CloseWithTitle();
}

bool NetDataMgr::CanSublimate(const SoulCoreInfo& info) {
  // Raise comes from info, but quality and type come from the selected core, so both must mean the
  // same core. The callers make sure of that by asking PanelsOf first.
  const Data::Soulcore& row = *soulCoreSelect->sData;
  return info.Raise == 1 && row.quality() >= 3 && row.type() <= 4 && IsOpen(FunctionType::SoulCoreAwaken);
}

void NetDataMgr::HandleRoleSoulCoreFuse(Shared<SoulCoreInfo> info) {
  auto core = TakeGrownCore(info);
  if (!core) return;
  HandleRoleSoulCoreDelete(SoulCoresAsked::Open().TakeMaterials(info->Id));
  UpdateScreen(core);
  RefreshPanel(info->Id);
  UpdateRoleAttrs();
}

void NetDataMgr::HandleRoleSoulCoreBreach(Shared<SoulCoreInfo> info) {
  // An unknown core ends the handling here, before any material is removed or any screen opened.
  if (!TakeBreach(info)) return;
  if (IsSoulCoreWearInSkillById(info->Id)) GetYokeList(YokeList);
  ShowNextBreach(*info);
  UpdateRoleAttrs();
  ShowResult(GrowUpType::SoulCore_Breach);
}

bool NetDataMgr::TakeBreach(Shared<SoulCoreInfo> info) {
  auto old = info ? GetSoulCoreBagItemVoById(info->Id) : nullptr;
  if (!old) return false;
  // The snapshot has to be taken before TakeGrownCore overwrites the values it should keep.
  OldCacheRoleInfo()->SetBeforeSoulCoreInfo(*old);
  TakeGrownCore(info);
  return true;
}

void NetDataMgr::ShowNextBreach(const SoulCoreInfo& info) {
  // Bag and screen are brought up to date even if the panel is no longer open. Just the choice of
  // the next panel depends on it.
  HandleRoleSoulCoreDelete(SoulCoresAsked::Open().TakeMaterials(info.Id));
  UpdateScreen(GetSoulCoreBagItemVoById(info.Id));
  auto panels = PanelsOf(info.Id);
  if (!panels) return;
  auto tables = DataManager::Instance();
  const int32 quality = soulCoreSelect->sData->quality();
  // The next star needs both a row for this quality and a role that is far enough. From star 3 the
  // row is star 4, level 40.
  const bool canRise = tables->GetSoulcoreExpInfo(info.StarLv + 1, 10 * info.StarLv + 10, quality) &&
                       tables->IsSoulcoreStarOpen(info.StarLv + 1, RoleBaseInfo->level(), RoleBaseInfo->top_level());
  const bool isBreach = SoulCoreBagCultivate::sCultivatePanelType == SoulCoreBreach;
  // The order of these tests matters. Coming from the breach panel, sublimation goes first and
  // another breach is the fallback. Coming from a different panel, a further breach is offered
  // only while Raise is 0. After that come levels, if the next one has a price, and otherwise the
  // panel closes.
  if (canRise && isBreach && CanSublimate(info)) return panels->UpdateCultivatePanel(SoulCoreSublimation);
  if (canRise && (isBreach || info.Raise == 0)) return panels->UpdateCultivatePanel(SoulCoreBreach);
  auto here = tables->GetSoulcoreExpInfo(info.StarLv, info.Lv, quality);
  if (here && here->upgrade_exp() > 0) return panels->UpdateCultivatePanel(SoulCoreUpgrade);
  panels->CloseWithTitle();
}

void NetDataMgr::HandleRoleSoulCoreBreachList(const std::vector<Shared<SoulCoreInfo>>& cores,
                                              const std::vector<int32>& materials) {
  int32 star = 0;
  for (auto& info : cores) {
    if (!TakeBreach(info)) continue;
    const std::string name = GetUIText(GetSoulCoreBagItemVoById(info->Id)->sData->name());
    UISuspendTextMgr::PushCommonTipText(GetUIText("uiSoulCoreBreachSuccess") + name);
    if (IsSoulCoreWearInSkillById(info->Id)) GetYokeList(YokeList);
    // Many cores yield a single quest request with the highest star reached: 3, 5 and 4 report 5.
    // Unknown cores don't count, and if none is known the star sent is 0.
    star = std::max(star, info->StarLv);
  }
  HandleRoleSoulCoreDelete(materials);
  UpdateScreen(nullptr);
  UpdateRoleAttrs();
  CClientSendMessage::SendQuestInfoUpdateReq(QuestCompleteType::SoulCoreStarUp, 1, star, 0);
}

void NetDataMgr::HandleRoleSoulCoreAdvanced(Shared<SoulCoreInfo> info) {
  auto core = info ? GetSoulCoreBagItemVoById(info->Id) : nullptr;
  if (!core) return;
  OldCacheRoleInfo()->SetBeforeSoulCoreInfo(*core);
  // This way doesn't pass through TakeGrownCore, so the effects run without a comparison of
  // levels, and neither story, skills nor table row are looked at. The snapshot above must stay
  // ahead of the new sInfo.
  ShowGrowth();
  core->sInfo = info;
  RedPointManager::Instance()->CheckEquipSoulCoreCanAdvanced();
  UpdateScreen(core);
  RefreshPanel(info->Id);
  UpdateRoleAttrs();
  ShowResult(GrowUpType::SoulCore_Advanced);
}

// ---- The player wants to be asked before cores are fused

static constexpr const char* kFuseWarning = "ShowSoulCoreFuseWarning";

bool NetDataMgr::showFuseWarning() const {
  auto prefs = QevPlayerPrefs::Instance();
  // A player who has not chosen yet gets the warning: the missing key is written as true first, so
  // the false given to GetBool below is not what decides.
  if (!prefs->HasKey(kFuseWarning)) prefs->SetBool(kFuseWarning, true);
  return prefs->GetBool(kFuseWarning, false);
}
void NetDataMgr::SetShowFuseWarning(bool show) { QevPlayerPrefs::Instance()->SetBool(kFuseWarning, show); }

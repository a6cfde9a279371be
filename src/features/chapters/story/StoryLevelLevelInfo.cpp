/*
 * Fills the side panel of the story map, which shows one of four views: a level, the preview of a
 * chapter's chests, one chest, or the result of a sweep. Each UpdateInfo method remembers its id,
 * switches the view and fills it from the data rows and the player's records, and the buttons
 * later act on the remembered ids. The way into a level runs from OnClickFight through its checks
 * to GoIntoLevel, and in the main city on through an exchange of messages with the scene. The
 * level is put into the store first, since the request to enter takes no arguments.
 */
#include "features/chapters/story/StoryLevelLevelInfo.h"

#include "app/GameAppStateManager.h"
#include "com/com_instance.pb.h"
#include "com/com_role.pb.h"
#include "core/ExUIEvent.h"
#include "core/MessageDispatcher.h"
#include "core/MsgConst.h"
#include "core/TransformExtension.h"
#include "core/UIMsg.h"
#include "cs/cs_instance.pb.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/data_hardmode_exlevel.pb.h"
#include "data/data_instance.pb.h"
#include "data/data_instance_chapter.pb.h"
#include "data/data_role_upgrade.pb.h"
#include "features/chapters/story/StoryLevelScreen2.h"
#include "features/chapters/worldmap/FightLevelTips.h"
#include "features/guide/GuideTypes.h"
#include "features/items/ItemShowCompent.h"
#include "features/items/ItemShowVo.h"
#include "lang/Numbers.h"
#include "lang/Text.h"
#include "net/NetDataMgr.h"
#include "net/send/Chapters.h"
#include "net/send/Levels.h"
#include "ui/GameUIRoots.h"
#include "ui/SmallWords.h"

using Bus = MessageDispatcher<MsgConst>;

static constexpr size_t kInView = 4;  // icons; an arrow tells of more

// Null when the current difficulty has no row; callers then use the plain values.
static Ptr<Data::HardmodeExlevel> Difficulty() {
  return DataManager::Instance()->GetHardmodeExlevelById(Store()->DifficultyMode());
}
// Rounds up, so a bonus isn't lost on small amounts: 3 with a coefficient of 0.5 gives 4.5 and
// shows 5. Without a row for the difficulty the amount stays as it is.
int32 Brought(int32 amount) {
  auto mode = Difficulty();
  return mode ? ToInt(std::ceil((1 + mode->addition_coefficient()) * static_cast<float>(amount))) : amount;
}

void StoryLevelLevelInfoControl::Fields(FieldList& f) {
  f("btnClose", btnClose)("goMessage", goMessage)("lbName", lbName)("lbType", lbType)("lbChapterIndex", lbChapterIndex);
  f("lbChapterName", lbChapterName)("lbGetGoldNum", lbGetGoldNum)("lbGetExpNum", lbGetExpNum)("lbEnergy", lbEnergy);
  f("lbRoleLevel", lbRoleLevel)("lbLimitTime", lbLimitTime)("lbBattleScore", lbBattleScore);
  f("lbChallengeTimes", lbChallengeTimes)("lbDesc", lbDesc)("lbSweepTickets", lbSweepTickets);
  f("lbStartNeeds", lbStartNeeds, 3)("gdItemDrop", gdItemDrop)("scrollItemDrop", scrollItemDrop, Optional);
  f("spArrow", spArrow)("btnFight", btnFight)("btnSweep", btnSweep)("btnSweepTen", btnSweepTen)("btnReset", btnReset);
  f("LevelSelectRole", LevelSelectRole)("btnSeleclFemale", btnSeleclFemale)("btnSeleclMale", btnSeleclMale);
  f("btnCloseSelect", btnCloseSelect)("goReward", goReward)("lbStarNum", lbStarNum)("gdChestPrize", gdChestPrize);
  f("spChestArrow", spChestArrow)("btnGet", btnGet)("goRewardPreview", goRewardPreview)("goReward1", goReward1);
  f("goReward2", goReward2)("goReward3", goReward3)("lbStartNum1", lbStartNum1)("lbStartNum2", lbStartNum2);
  f("lbStartNum3", lbStartNum3)("gdPrize1", gdPrize1)("gdPrize2", gdPrize2)("gdPrize3", gdPrize3)("goSweep", goSweep);
  f("lbExp", lbExp)("lbGold", lbGold)("lbLeftSweepTickets", lbLeftSweepTickets)("lbSweeping", lbSweeping);
  f("gdSweepPrize", gdSweepPrize)("spSweepArrow", spSweepArrow)("btnKeepSweep", btnKeepSweep);
  f("btnSweepAgain", btnSweepAgain)("btnSweepTenAgain", btnSweepTenAgain);
}

void StoryLevelLevelInfoPanel::Start() {
  using Panel = StoryLevelLevelInfoPanel;
  auto& control = Control();
  BindClick(control.btnClose, On<&Panel::OnClickClose>(this));
  BindClick(control.btnFight, On<&Panel::OnClickFight>(this));
  // The buttons of the level view and of the sweep view share one handler, so a sweep can be
  // repeated without going back.
  for (auto& button : {control.btnSweep, control.btnSweepAgain, control.btnKeepSweep})
    BindClick(button, {this, [this] { Sweep(1); }});
  for (auto& button : {control.btnSweepTen, control.btnSweepTenAgain}) BindClick(button, {this, [this] { Sweep(10); }});
  BindClick(control.btnReset, On<&Panel::OnClickReset>(this));
  BindClick(control.btnGet, On<&Panel::OnClickGet>(this));
  BindClick(control.btnSeleclFemale, On<&Panel::GoIntoLevel>(this));
  BindClick(control.btnSeleclMale, On<&Panel::GoIntoLevel>(this));
  BindClick(control.btnCloseSelect, {this, [this] { Show(Control().LevelSelectRole, false); }});
}

void StoryLevelLevelInfoPanel::ShowView(Handle<SceneObject> view) {
  auto& control = Control();
  Show(object, true);
  // Exactly the view passed in stays on, so callers needn't hide the one before.
  for (auto& one : {control.goMessage, control.goReward, control.goRewardPreview, control.goSweep})
    Show(one, one == view);
}

void StoryLevelLevelInfoPanel::OnClickClose() {
  // From the results of a sweep, closing leads back to the level, which is filled anew; from the
  // other views the screen handles it.
  if (Control().goSweep->ActiveSelf())
    UpdateInfoByLevelInfo(mInstId);
  else if (auto screen = GameUIRoots::Get<StoryLevelScreen2>())
    screen->OnClickMaskId(0);
}

// ---- A level

void StoryLevelLevelInfoPanel::UpdateInfoByLevelInfo(int32 instId) {
  // Kept before anything else, as ShowTickets, the fight button and the way back from a sweep look
  // the level up by it.
  mInstId = instId;
  ShowView(Control().goMessage);
  Show(Control().LevelSelectRole, false);
  auto row = DataManager::Instance()->GetInstById(instId, 1);
  // ShowView has already turned the panel on, so an id without a row must hide it again.
  if (!row) return Show(object, false);
  ShowNumbers(*row);
  ShowDrops(*row);
}

void StoryLevelLevelInfoPanel::OnEnable() {  // tickets may be bought above the map
  // Paired with OnDisable, so a hidden panel doesn't react and showing it again doesn't listen
  // twice.
  MessageDispatcher<UIMsg>::AddListener(UIMsg::Refresh_Currency, On<&StoryLevelLevelInfoPanel::ShowTickets>(this));
}
void StoryLevelLevelInfoPanel::OnDisable() {
  MessageDispatcher<UIMsg>::RemoveListener(UIMsg::Refresh_Currency, On<&StoryLevelLevelInfoPanel::ShowTickets>(this));
}

void StoryLevelLevelInfoPanel::ShowTickets() {
  auto row = DataManager::Instance()->GetInstById(mInstId, 1);
  if (!row) return;
  const int32 tickets = Store()->GetRoleBagItemNumByDataId(row->sweep_cost_itemid());
  // Both the level view and the sweep view show the number, so both are kept up to date whichever
  // is on.
  for (auto& label : {Control().lbSweepTickets, Control().lbLeftSweepTickets}) SetTxt(label, tickets);
}

void StoryLevelLevelInfoPanel::ShowNumbers(const Data::Instance& row) {
  auto& control = Control();
  auto store = Store();
  control.lbName->SetText("【" + GetUIText(row.lv_name()) + "】");
  const bool isHero = row.chapter_type() == Proto::CS::IT_Hero;
  // Other kinds of level hide the label, so the general text it gets below isn't seen.
  Show(control.lbType, isHero || row.chapter_type() == Proto::CS::IT_General);
  control.lbType->SetText(GetUIText(isHero ? "ChapterTitleChapterTypeHero" : "ChapterTitleChapterTypeGeneral"));
  const std::string chapter = std::to_string(row.chapter_id());
  control.lbChapterName->SetText(GetUIText("ChapterTitleChapter" + chapter));
  control.lbChapterIndex->SetText(GetUIText("ChapterTitleChapterFixIndex") + chapter);
  auto upgrade = DataManager::Instance()->GetRoleUpgrade(store->RoleBaseInfo->level());
  // A missing upgrade row counts as 0 and so also falls back to the level's own value.
  const int32 byRole = upgrade ? upgrade->instance_exp() : 0;  // some worlds have it by level instead
  SetTxt(control.lbGetExpNum, byRole > 0 ? byRole : row.has_exp());
  SetTxt(control.lbGetGoldNum, Brought(row.drop_gold()));
  SetTxt(control.lbEnergy, row.power());
  SetTxt(control.lbRoleLevel, row.enter_level());
  // Whole minutes, cut down: 150 seconds show as 2. The first star's text below gives the same
  // limit uncut.
  control.lbLimitTime->SetText(std::to_string(row.pass_cond_star1() / 60) + GetUIText("minute2"));
  const auto mode = Difficulty();  // the question before the fight reckons with it, too
  // The higher demand wins: a level of 1200 in a difficulty of 1500 shows 1500.
  SetTxt(control.lbBattleScore, std::max(row.battle_power(), mode ? mode->battle_level() : 0));
  auto record = store->GetInstInfo(row.id(), 1);
  // What is left of the allowed entries: 3 allowed and 1 used leave 2. Without a record all are
  // left, and the number doesn't go below 0.
  SetTxt(control.lbChallengeTimes,
         std::max(0, row.enter_count() - (record ? static_cast<int32>(record->enter_count()) : 0)));
  control.lbDesc->SetText(GetUIText(row.desc()));
  ShowTickets();
  control.lbStartNeeds.at(0)->SetText(GetUIText("uiStoryLevelStarNeed1", {std::to_string(row.pass_cond_star1())}));
  control.lbStartNeeds.at(1)->SetText(GetUIText("uiStoryLevelStarNeed2"));
  control.lbStartNeeds.at(2)->SetText(GetUIText("uiStoryLevelStarNeed3", {std::to_string(row.pass_cond_star3())}));
  // With 2 stars the first two marks light up and the third stays off. A level without a record
  // lights none.
  const int32 stars = record ? record->pass_star() : 0;  // the others stay dark
  for (size_t i = 0; i < control.lbStartNeeds.size(); i++)
    Show(control.lbStartNeeds[i]->object->Find("star"), static_cast<int32>(i) < stars);
}

void StoryLevelLevelInfoPanel::ShowDrops(const Data::Instance& row) {
  auto& control = Control();
  TransformExtension::DestroyAllChild(control.gdItemDrop->object);
  const auto drops = CommonUtil::GetItemShowVoListByRewardDataAndJob(row.item_list(), Store()->RoleJob());
  for (auto& drop : drops)
    ItemShowCompent::CopyItemShowCompent(drop.itemId, Brought(drop.itemNum), control.gdItemDrop->object,
                                         control.scrollItemDrop);
  // Counts the icons, not the amounts on them: 4 fit, the fifth brings the arrow.
  Show(control.spArrow, drops.size() > kInView);
  control.gdItemDrop->Reposition();
}

// ---- Into it

void StoryLevelLevelInfoPanel::OnClickFight() {
  constexpr int32 kChoiceOfRoles = 1014;
  Click();
  auto store = Store();
  // The checks run in this order, and the first that fails ends the click: a full bag, no level
  // chosen, then a role below the level's demand, which also sets off a guide event.
  if (store->IsBagFull()) return Tip("EcItemBagFull");
  if (mInstId < 1) return;
  auto row = DataManager::Instance()->GetInstById(mInstId, 1);
  if (store->RoleBaseInfo->level() < row->enter_level()) {
    Tip("EcRoleLevelNoEnough");
    return store->TriggerGuideEvent(GuideStartType::GuideStartType_EnterInst_LevelNotEnough, "");
  }
  // Set before either way on, because the choice of roles and the question before the fight both
  // end in GoIntoLevel, which isn't told the level.
  store->SetInstEnterId(mInstId);
  // This one level asks for a role until it has been passed; later it is entered like the others.
  if (mInstId == kChoiceOfRoles && !store->IsInstancePass(mInstId, 1)) return Show(Control().LevelSelectRole, true);
  FightLevelTips::EnterOrAsk(GetUIText(row->lv_name()), store->FightLevel(),
                             store->GetInstBattleLevel(store->RoleJobId()),
                             On<&StoryLevelLevelInfoPanel::GoIntoLevel>(this));
}

void StoryLevelLevelInfoPanel::GoIntoLevel() {
  // Only the main city has the scene that answers, so elsewhere the request goes out at once.
  if (GameAppStateManager::IsIn(GameAppState::MainCity))
    EnterThroughCity();
  else
    CClientSendMessage::SendInstanceEnter();
}

// The city plays how the hero goes there, and tells when he is off. One without such a play keeps him waiting for a
// moment only.
void StoryLevelLevelInfoPanel::EnterThroughCity() {
  constexpr int32 kHero = 100;  // so much above the chapter that it repeats
  constexpr float kPatience = 8;
  auto row = DataManager::Instance()->GetInstById(mInstId, 1);
  // The remainder finds the chapter that is repeated: 103 becomes 3. The result is held to 1 to 5,
  // so 7 becomes 5 and 100, whose remainder is 0, becomes 1. A missing row gives 1 as well.
  const int32 chapter = std::clamp(row ? row->chapter_id() % kHero : 1, 1, 5);
  if (auto screen = GameUIRoots::Get<StoryLevelScreen2>()) screen->HideStoryLevel(true);
  // The listener and the timer must both be in place before the message goes out. Should the scene
  // answer during SendMessage, a listener added later would miss it, and a timer started later
  // would no longer be cancelled and would enter a second time.
  Bus::AddListener(MsgConst::Msg_FromSceneEditor, On<&StoryLevelLevelInfoPanel::OnCityIsReady>(this));
  Invoke(On<&StoryLevelLevelInfoPanel::OnCityIsReady>(this), kPatience);
  Bus::SendMessage(MsgConst::Msg_ToSceneEditor, 0, "StoryChapter" + std::to_string(chapter));
}

void StoryLevelLevelInfoPanel::OnCityIsReady() {
  // Reached by the scene's answer or by the timer after 8 seconds, whichever comes first.
  // Cancelling the one and removing the other makes sure that a single attempt sends a single
  // request.
  CancelInvoke(On<&StoryLevelLevelInfoPanel::OnCityIsReady>(this));
  Bus::RemoveListener(MsgConst::Msg_FromSceneEditor, On<&StoryLevelLevelInfoPanel::OnCityIsReady>(this));
  CClientSendMessage::SendInstanceEnter();
  constexpr float kAnswer = 3;
  // Gives the server 3 seconds from the request before ComeBack runs.
  Invoke(On<&StoryLevelLevelInfoPanel::ComeBack>(this), kAnswer);
}

// The level hasn't begun by then: the server has refused it.
void StoryLevelLevelInfoPanel::ComeBack() { StoryLevelScreen2::ComeBack(); }

// ---- Chests

// "item$count", or "job$item$count" for one job alone.
int32 StoryLevelLevelInfoPanel::setItemGrid(const std::string& content, Handle<Grid> grid) {
  TransformExtension::DestroyAllChild(grid->object);
  int32 shown = 0;
  for (auto& entry : Split(content, ';')) {
    auto parts = Split(entry, '$');
    // Three parts mean that the first is a job: "2$500$3" is skipped for other jobs, and for job 2
    // it loses its first part and reads as 3 of item 500. The job is compared as text, so it must
    // be written without leading zeros.
    if (parts.size() > 2) {
      if (parts[0] != std::to_string(Store()->RoleJobId())) continue;
      parts.erase(parts.begin());
    }
    // An entry of the item alone counts as 1. One that doesn't parse as numbers is left out and
    // the rest are still shown.
    const auto item = ParseNumber<int32>(parts[0]), count = ParseNumber<int32>(parts.size() > 1 ? parts[1] : "1");
    if (!item || !count) continue;
    ItemShowCompent::CopyItemShowCompent()->SetItemIcon(*item, *count, grid->object);
    shown++;
  }
  grid->Reposition();
  // The number of icons made, which UpdateInfoByOpenChest uses to decide on the arrow.
  return shown;
}

void StoryLevelLevelInfoPanel::UpdateInfoByChestPreview(int32 chapterId) {
  auto& control = Control();
  mChapterId = chapterId;
  ShowView(control.goRewardPreview);
  auto row = DataManager::Instance()->GetInstanceRewardByChapterId(chapterId);
  if (!row) return;
  SetTxt(control.lbStartNum1, row->low_star());
  SetTxt(control.lbStartNum2, row->mid_star());
  SetTxt(control.lbStartNum3, row->high_star());
  setItemGrid(row->low_star_chest(), control.gdPrize1);
  setItemGrid(row->mid_star_chest(), control.gdPrize2);
  setItemGrid(row->high_star_chest(), control.gdPrize3);
  // The same rule as for the chest buttons: a chapter with fewer than three chests lacks the low
  // one first, then the mid one.
  Show(control.goReward1, row->total_chest_number() > 2);
  Show(control.goReward2, row->total_chest_number() > 1);
  Show(control.goReward3, row->total_chest_number() > 0);
  SetTxt(control.lbStarNum, row->low_star());
}

void StoryLevelLevelInfoPanel::UpdateInfoByOpenChest(int32 chapterId, int32 chapterType) {
  auto& control = Control();
  mChapterId = chapterId;
  // Despite the parameter's name this is the number of the chest, 1 low, 2 mid, 3 high, and
  // OnClickGet sends it on.
  mChestType = chapterType;
  ShowView(control.goReward);
  auto store = Store();
  auto row = DataManager::Instance()->GetInstanceRewardByChapterId(chapterId);
  if (!row) return;
  auto chests = store->GetChapteChestInfo(chapterId, 1);
  const int32 stars = store->GetTotalPassStarsByChapterId(chapterId, 1);
  // Any other number falls back to the low chest's content with the button disabled, since canOpen
  // then stays false. The pointer refers into the row, so nothing is copied.
  const std::string* content = &row->low_star_chest();
  bool canOpen = false;
  auto take = [&](int32 needed, const std::string& chest, bool isOpen) {
    SetTxt(control.lbStarNum, needed);
    content = &chest;
    // Opening needs the chapter's record, enough stars and a chest not yet opened; 20 stars for a
    // need of 20 are enough.
    canOpen = chests && stars >= needed && !isOpen;
  };
  if (chapterType == 1) take(row->low_star(), row->low_star_chest(), chests && chests->low_chest_open());
  if (chapterType == 2) take(row->mid_star(), row->mid_star_chest(), chests && chests->mid_chest_open());
  if (chapterType == 3) take(row->high_star(), row->high_star_chest(), chests && chests->high_chest_open());
  Show(control.spChestArrow, setItemGrid(*content, control.gdChestPrize) > static_cast<int32>(kInView));
  control.btnGet->SetEnabled(canOpen);
}

void StoryLevelLevelInfoPanel::OnClickGet() {
  // A chest number of 0 sends nothing. Either way the view closes at once, without waiting for the
  // server's answer.
  if (mChestType != 0) CClientSendMessage::SendInstanceOpenChestReq(mChapterId, mChestType);
  OnClickClose();
}

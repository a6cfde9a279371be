/*
 * Runs the home page of the handbook and the activation of new entries. Loading hides the pages,
 * fills the home page from HandbookDataMgr and listens for answers; a click on the main button
 * sends a request or refuses, and the screen changes when the answer arrives as a message. After
 * an activation an effect runs for two seconds, and then the new soul core, world entry or music
 * is opened. While activeEffect is shown, neither the main button nor the items of the home page
 * react. The tree of the city is silent from loading until closing.
 */
#include "features/handbook/HandbookScreen.h"

#include "audio/SoundManager.h"
#include "audio/SoundVolumeManager.h"
#include "audio/UISoundID.h"
#include "core/MsgConst.h"
#include "core/events/DayMsg.h"
#include "cs/cs_handbook.pb.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/TableEnums.h"
#include "data/data_handbook_music.pb.h"
#include "data/data_handbook_world.pb.h"
#include "data/data_soulcore.pb.h"
#include "engine/animation/Animator.h"
#include "engine/physics/Collider.h"
#include "features/city/MainCityTimeLineCtrl.h"
#include "features/guide/RecommendScreen.h"
#include "features/handbook/HandbookDataMgr.h"
#include "features/handbook/HandbookScreenControl.h"
#include "features/items/GetItemScreen.h"
#include "features/soulcores/SoulCoreItemVo.h"
#include "features/soulcores/SoulCorePreviewScreen.h"
#include "features/soulcores/bag/SoulCoreBagScreen.h"
#include "net/send/Handbook.h"
#include "ui/GameUIRoots.h"
#include "ui/Refuse.h"
#include "ui/SmallWords.h"
#include "ui/redpoints/RedPointManager.h"
#include "ui/widgets/FitScreen.h"
#include "ui/widgets/MainButton.h"

using namespace Proto::CS;
using enum UISoundID;

static Ptr<HandbookDataMgr> Book() { return HandbookDataMgr::Instance(); }

void HandbookScreenControl::Fields(FieldList& f) {
  UIControlBase::Fields(f);
  f("homePanel", homePanel)("equipPanel", equipPanel)("soulPanel", soulPanel)("runePanel", runePanel);
  f("treePanel", treePanel)("explainPanel", explainPanel)("taskRewardPanel", taskRewardPanel);
  f("musicPanel", musicPanel)("homeHandbookItems", homeHandbookItems, 6)("closeBtn", closeBtn)("btnAdd", btnAdd);
  f("btnRule", btnRule)("btnActiveHandbook", btnActiveHandbook)("normalState", normalState);
  f("getChestState", getChestState)("materialNum", materialNum);
  f("handbookMaterialEffect", handbookMaterialEffect, 5)("activeAnimator", activeAnimator, Optional);
  f("activeEffect", activeEffect)("effectPlace", effectPlace)("bg", bg, Optional)("bgPC", bgPC, Optional);
  f("closeBtns", closeBtns, Optional)("leftMenu", leftMenu, Optional);
}

void HandbookScreen::OnLoadSuccess() {
  ScreenBase::OnLoadSuccess();
  BindClick(control->closeBtn, On<&HandbookScreen::OnClickClose>(this));
  BindClick(control->btnActiveHandbook, On<&HandbookScreen::OnClickActiveHandbook>(this));
  BindClick(control->btnAdd, On<&HandbookScreen::OnClickAddMaterial>(this));
  BindClick(control->btnRule, On<&HandbookScreen::OnClickRule>(this));
  // Hidden before RefreshHome shows the home page, so that no page lies over it.
  for (Handle<Component> panel : {Handle<Component>(control->equipPanel), Handle<Component>(control->soulPanel),
                                  Handle<Component>(control->runePanel), Handle<Component>(control->treePanel),
                                  Handle<Component>(control->explainPanel), Handle<Component>(control->musicPanel),
                                  Handle<Component>(control->taskRewardPanel)})
    Show(panel, false);
  SetComponentForPCVersion();
  RefreshHome();
  RefreshChestRewardChest();
  Listen(UIMsg::Handbook_ActiveSuccess, On<&HandbookScreen::HandleActiveHandbook>(this));
  Listen(UIMsg::Handbook_GetChestReward, On<&HandbookScreen::HandleGetChestReward>(this));
  Listen(MsgConst::Msg_HandBookCollectRewardSuccess, On<&HandbookScreen::RefreshRedPoint>(this));
  Listen(DayMsg::NewDay, [] { CClientSendMessage::SendHandbookInfoReq(); });
  MuteTree();
}

// Keeps the present volume before setting it to 0, since OnClose puts that value back. Without a
// city or its tree, tree_ stays null and both steps are skipped.
void HandbookScreen::MuteTree() {
  auto city = MainCityTimeLineCtrl::Instance;
  tree_ = city && city->tree ? city->tree->Get<SoundVolumeManager>() : nullptr;
  if (!tree_) return;
  volumeHug = tree_->volume;
  tree_->SetVolume(0);
}
// A second call returns at once, so the volume kept in volumeHug is not set again over a later
// change. The control is tested because closing may come when there is none.
void HandbookScreen::OnClose() {
  if (IsClosed()) return;
  if (tree_) tree_->SetVolume(volumeHug);
  if (control && control->musicPanel->object->ActiveSelf()) control->musicPanel->StopBGM();
  ScreenBase::OnClose();
}
void HandbookScreen::OnClickClose() {
  SoundManager::PlayUISound(BtnNormalClick);
  OnClose();
}

// ---- The home page

void HandbookScreen::SetActiveHomePanel(bool show) {
  Show(control->homePanel, show);
  // RefreshHome shows the page before SetEffect has added the HandbookProgress, so there may be
  // none the first time, and then no sound is played.
  if (auto effect = control->effectPlace->Get<HandbookProgress>(); effect && show) effect->SoundIfFull();
}

// Draws the whole home page anew and also ends an activation, because ShowMaterialEffect hides
// activeEffect. Without data from the server it gives a tip and changes nothing.
void HandbookScreen::RefreshHome() {
  auto book = Book();
  if (!book->IsHandbookInited()) return Tip("uiHandbook_TipGetHandbookFail");
  SetActiveHomePanel(true);
  size_t next = 0;
  // Gives a page its way back to this screen, which it needs before it can open, and ties it to
  // the next item. The calls below must keep the order of homeHandbookItems: RefreshRedPoint
  // counts on equipment, soul cores and runes being the first three.
  auto fill = [&](auto panel, int32 progress, int32 max) {
    panel->hs = this;
    auto open = [this, panel](Handle<SceneObject> clicked) {
      if (!control->activeEffect->ActiveSelf()) panel->RefreshPanel(clicked);  // else another is about to open
    };
    // With fewer than six items in the layout, at() throws here instead of reading past the end.
    control->homeHandbookItems.at(next++)->Resresh(progress, max, {panel, open});
  };
  fill(control->equipPanel, book->EquipCount(), book->HandbookEquipsCount());
  fill(control->soulPanel, book->SoulCount(), book->HandbookSoulsCount());
  fill(control->runePanel, book->RuneCount(), book->HandbookRunesCount());
  fill(control->treePanel, book->WorldActiveCount(), book->HandboobWorldAllCount());
  fill(control->explainPanel, book->QaActiveCount(), book->tHandbookQaALLCount());
  fill(control->musicPanel, book->MusicActiveCount(), book->MusicAllCount());

  // A full collection or a waiting chest shows as 1; otherwise it is the progress towards the next
  // chest.
  SetEffect(book->CompleteHandbookCollect() || book->IsActive() ? 1 : book->GetActiveHandbookCollectProgress());
  ShowGuideEffect();
  control->taskRewardPanel->Init(this);
  ShowMaterialEffect();
  control->materialNum->SetText(std::to_string(book->HandbookBagCount()));
  RefreshRedPoint();
}

void HandbookScreen::RefreshChestRewardChest() {
  Show(control->normalState, !Book()->IsActive());
  Show(control->getChestState, Book()->IsActive());
}
void HandbookScreen::RefreshRedPoint() {
  auto marks = RedPointManager::Instance();
  const bool shown[] = {marks->HandbookRewardEquipRedPoint, marks->HandbookRewardSoulRedPoint,
                        marks->HandbookRewardRuneRedPoint};
  // Only the first three kinds have a mark. The test of i comes before shown[i], so that item 4,
  // for example, gets false and nothing is read past the array.
  for (size_t i = 0; i < control->homeHandbookItems.size(); i++)
    control->homeHandbookItems[i]->RefreshRedPoint(i < 3 && shown[i]);
}

// The rewards are brought up to date in any case, but the home page is redrawn only if it is in
// view and no activation is running. RefreshHome shows the home page and hides activeEffect, so it
// would otherwise cover an open page or cut the effect short.
void HandbookScreen::HandleInfo() {
  if (!control) return;
  control->taskRewardPanel->MarkTaken();
  if (!control->homePanel->ActiveSelf() || control->activeEffect->ActiveSelf()) return;
  RefreshHome();
  RefreshChestRewardChest();
}

// Can be called as often as needed: the component is added the first time and used again
// afterwards.
void HandbookScreen::SetEffect(float progress) {
  const HandbookProgress::Look look = {"UI_handbook_Main", "handbook_eff_Ani_02", 0, true};
  control->effectPlace->GetOrAdd<HandbookProgress>()->SetEffect(look, progress);
}
// Lights one mark for each unit in the bag: with 3 units marks 0 to 2 are shown and the others
// hidden. More units than marks simply light them all.
void HandbookScreen::ShowMaterialEffect() {
  auto& marks = control->handbookMaterialEffect;
  for (size_t i = 0; i < marks.size(); i++) Show(marks[i], static_cast<int32>(i) < Book()->HandbookBagCount());
  Show(control->activeEffect, false);
}

// A finger over the button when there is something to do with it.
void HandbookScreen::ShowGuideEffect() {
  const bool isWanted = Book()->IsActive() || Book()->CanAddEntry();
  MarkMain(*control->btnActiveHandbook, isWanted);
  Show(handbookGuideEff, isWanted);
  // The flag is set by the same test that reads it, and only once the finger is wanted and absent.
  // Calls that come while the asset is loading therefore don't start a second load.
  if (!isWanted || handbookGuideEff || std::exchange(isLoadingGuide_, true)) return;
  AttachAsset("arts/effect/$2d_prefeb/$Common/$guide/UI_Finger_01_ToHook_eff.prefab", control->homePanel,
              {this, [this](Handle<SceneObject> finger) {
                 handbookGuideEff = finger;
                 finger->localPosition = {0, -78};
                 finger->localScale = Vector3::one;
                 // The movement starts at the resting place set above, y -78, and goes 20 down to
                 // -98, so the finger doesn't jump when it begins.
                 if (auto tween = finger->GetBelow<PositionTween>(true)) {
                   tween->from = {0, -78};
                   tween->to = {0, -98};
                 }
               }});
}

// ---- Activation and its chest

void HandbookScreen::OnClickActiveHandbook() {
  if (control->activeEffect->ActiveSelf()) return;  // the new entry is about to open
  auto book = Book();
  // The order of the tests matters: a waiting chest is fetched first, even if the collection is
  // complete or the material has run out. Completeness comes next, so that a player with
  // everything isn't told to find more material.
  if (book->IsActive()) return CClientSendMessage::HandbookChestRewardReq();
  if (book->CompleteHandbookCollect()) return Refuse("uiHandbook_CollectCompleteTips");
  if (book->HandbookBagCount() < book->HandbookCostCount()) return Refuse("uiHandbook_TipNotAtctive");
  CClientSendMessage::HandbookActiveReq();
}

// Shows the effect at once and puts off everything else for two seconds. Until then activeEffect
// holds back further clicks.
void HandbookScreen::HandleActiveHandbook(const Message<UIMsg>& message) {
  auto reply = message.data.As<Shared<HandbookActiveRes>>();
  if (!reply || !*reply) return Console::Error("What was activated in the handbook can't be read");
  if (auto animator = control->activeAnimator) {
    animator->SetEnabled(true);
    animator->Play("UI_handbook_token_coin_Anim");
  }
  Show(control->activeEffect, true);
  // The reply is captured by value as a shared pointer, so it is still there when the message is
  // long gone.
  control->Invoke(Action<>(this, [this, reply = *reply] { ShowActivated(*reply); }), 2);
}

// The home page has to be refreshed before the new entry is opened. RefreshHome shows the home
// page, while the tree page, for one, hides it in RefreshPanel; the other way round the home page
// would come back over it. A type other than these three just leaves the home page in view.
void HandbookScreen::ShowActivated(const HandbookActiveRes& reply) {
  if (control->activeAnimator) control->activeAnimator->SetEnabled(false);
  RefreshHome();
  RefreshChestRewardChest();
  if (reply.active_type() == soul) ActiveSoulCore(reply.active_id());
  if (reply.active_type() == world) ActiveWorld(reply.active_id());
  if (reply.active_type() == music) ActiveMusic(reply.active_id());
}

// Builds the core from its table row and the preview info, without looking for one in the bag.
void HandbookScreen::ActiveSoulCore(int32 id) {
  auto core = MakeShared<SoulCoreItemVo>();
  core->sData = DataManager::Instance()->GetSoulcoreInfo(id);
  Tip("uiHandbook_ActiveNewHandbookTips", {GetUIText("uiHandbook_BtnSoulcoreItem"), GetUIText(core->sData->name())});
  core->sInfo = SoulCorePreviewScreen::GetPreviwSoulCoreInfo(core->sData);
  core->showDialog = true;
  SoulCoreBagScreen::ShowSoulInfoByHandbook(core, true);
}

void HandbookScreen::ActiveWorld(int32 id) {
  auto row = DataManager::Instance()->GetHandbookWorldByid(id);
  const auto tree = HandbookWorldTreeType(row->type());
  Tip("uiHandbook_ActiveNewHandbookTips", {GetUIText(NameOf(tree)), GetUIText(row->territory_name())});
  const auto all = Book()->GetHandbookWorldList(tree);
  const auto found = std::ranges::find(all, row);
  // The position is looked up in the same list that ShowTree will draw, and falls back to 0 if the
  // row isn't in it. It must be set before RefreshPanel, which reads it.
  control->treePanel->SetTargetTreeIndex(tree, found == all.end() ? 0 : static_cast<int32>(found - all.begin()));
  control->treePanel->RefreshPanel(nullptr);
}

void HandbookScreen::ActiveMusic(int32 id) {
  auto row = DataManager::Instance()->GetHandbookMusic(id);
  // Only the part of the name before the first underscore is shown: "a_b" becomes "a".
  Tip("uiHandbook_ActiveNewHandbookTips", {GetUIText("uiHandbook_Music"), Split(GetUIText(row->name()), '_')[0]});
  // Set before the page opens, so that it is known when RefreshPanel runs.
  control->musicPanel->SetPlayeringMusicID(id);
  control->musicPanel->RefreshPanel(nullptr);
}

void HandbookScreen::HandleGetChestReward(const Message<UIMsg>& message) {
  auto reply = message.data.As<Shared<HandbookChestRewardRes>>();
  if (!reply || !*reply) return Console::Error("The chest of the handbook brought nothing readable");
  SetEffect(Book()->GetActiveHandbookCollectProgress());
  RefreshChestRewardChest();
  Map<int32, int32> rewards;
  for (auto& reward : (*reply)->active_rewards()) rewards[reward.key()] = reward.value();
  GetItemScreen::ShowGetItems(rewards, "uiAchObtainTips");
  ShowGuideEffect();
  MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_UpdateMaincityRedPoint, 0);
}

// ---- Rewards for collections

void HandbookScreen::SetTaskRewardActive(bool show, HandbookRewardType type) {
  Show(control->taskRewardPanel, show);
  if (show) control->taskRewardPanel->Refresh(type);
  if (show && CurrentPanel) CurrentPanel->selectLb->SetText("");  // it named a choice of the tab before
  // Remembered for each kind, so that SetIniTaskRewardActive can bring the tab back as it was.
  TaskShowState[type] = show;
}
// Leaves TaskShowState alone, unlike SetTaskRewardActive(false, type): the rewards go out of view,
// but the kind still opens with them next time.
void HandbookScreen::HideTaskReward() { Show(control->taskRewardPanel, false); }

// ---- Help, and the material

void HandbookScreen::OnClickRule() {
  SoundManager::PlayUISound(HandbookGetMaterialRule);
  GameUIRoots::ShowHelperDialog(control->systemHelperStrId);
}
void HandbookScreen::OnClickAddMaterial() {
  SoundManager::PlayUISound(HandbookCheckMaterialRecommonend);
  RecommendScreen::OpenRecommendScreenByItemId(Book()->HandbookCostId());
}

// ---- Wide displays

void HandbookScreen::SetComponentForPCVersion() {
  // Without this widget the layout for narrow displays stays as it is.
  auto whole = control->fitFullScreenWidget;
  if (!whole) return;
  const Vector3 size = {static_cast<float>(whole->Width()), static_cast<float>(whole->Height())};
  for (auto& picture : control->bgPC) {
    Show(picture, true);
    // Switched off so that the size given to the collider below isn't replaced by that of the
    // picture.
    picture->resizeCollider = false;
    if (auto box = picture->Get<BoxCollider>()) box->size = size;
  }
  for (auto& picture : control->bg) Show(picture, false);
  for (auto& button : control->closeBtns) Tie(button, whole->object, {0, 46}, {0, 133}, {1, -59}, {1, -20});
  for (auto& menu : control->leftMenu) Tie(menu, whole->object, {0, 0}, {0, 186}, {0, 0}, {1, 0});
}

SCREEN(HandbookScreen);

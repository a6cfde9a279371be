/*
 * Runs the wardrobe screen: its opening, the job buttons, the details and actions of the chosen
 * fashion, and its closing. SetUp takes job and style from the store or, for somebody else, from
 * an earlier SetRoleFashionInfo, builds the lists and ends with a click on a job button, which
 * leads to UpdateCurrentJob. Choices arrive as UI messages; Select makes a fashion the chosen one
 * and tries it on, while buying and putting on send requests. The replies come back as messages
 * too and pass through TakeRecord, which updates the list entries before the buttons and the
 * figure follow.
 */
#include "features/skills/fashion/FashionScreen.h"

#include "app/AppGlobal.h"
#include "app/GameWorld.h"
#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "com/com_item.pb.h"
#include "com/com_role.pb.h"
#include "core/ex/Parse.h"
#include "core/ex/SceneChores.h"
#include "cs/cs_equip.pb.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/data_fashion_info.pb.h"
#include "data/data_item.pb.h"
#include "data/data_job_change.pb.h"
#include "data/data_quest_guide.pb.h"
#include "data/rows/Fashions.h"
#include "features/forge/RoleInfoScreen.h"
#include "features/items/GetItemScreen.h"
#include "features/quests/QuestTrackScreen.h"
#include "features/skills/fashion/FashionControl.h"
#include "features/skills/fashion/FashionInfoManager.h"
#include "features/skills/fashion/FashionScreenControl.h"
#include "features/skills/fashion/FashionTryOnInfo.h"
#include "net/NetDataMgr.h"
#include "net/records/Fashions.h"
#include "net/send/Fashions.h"
#include "net/send/Guild.h"
#include "ui/DoubleClick.h"
#include "ui/GameUIRoots.h"
#include "ui/Refuse.h"
#include "ui/SmallWords.h"
#include "ui/TittleBar.h"
#include "ui/UINetWaitting.h"
#include "ui/UISuspendTextMgr.h"
#include "ui/redpoints/RedPointManager.h"
#include "ui/widgets/FitScreen.h"
#include "ui/widgets/MainButton.h"

// The bare name is enough, as the class serves only as a template argument for ShowScreenBehind.
class PassportScreen;

using namespace Proto::Com;
using enum UISoundID;

namespace {

// The sprite name is set on the button as it stands, while the other one is a text key that goes
// through GetUIText.
struct JobLook {
  const char *sprite, *name;
};
// Buttons of a hero's styles.
const Map<int32, std::array<JobLook, 3>>& JobLooks() {
  // The key is the job id and the place in the array is the style, so job 1003 in style 2 gets
  // Clothe_Female_SABER. InitJobButtons indexes the array by button without a check, so there must
  // not be more buttons than looks.
  static const Map<int32, std::array<JobLook, 3>> looks = {
      {1003,
       {{{"Clothe_Female_VOID", "char1003job0"},
         {"Clothe_Female_ASSASSIN", "char1003job1"},
         {"Clothe_Female_SABER", "char1003job2"}}}},
      {1006,
       {{{"Clothe_Female_Irene", "char1006job0"},
         {"Clothe_Female_ Ghost", "char1006job1"},
         {"Clothe_Female_Saint", "char1006job2"}}}},
  };
  return looks;
}

bool Lists(const std::string& limits, int32 id) { return limits.find(std::to_string(id)) != std::string::npos; }

// Finds the screen by the name in its row and switches only its root panel, so a hidden screen
// stays open and can be shown again. Does nothing if no such screen is found.
template <class T>
void ShowScreenBehind(bool isShown) {
  if (auto screen = GameUIRoots::GetUI(ScreenRow::Of<T>().name)) Show(screen->mPanelRoot, isShown);
}

}  // namespace

Ptr<FashionInfoManager> FashionScreen::TempFashionInfo() const { return Store()->FashionInfo().Get(); }

// ---- Opening

void FashionScreen::OnLoadSuccess() {
  ScreenBase::OnLoadSuccess();
  Listen(UIMsg::Fashion_Type_Select, On<&FashionScreen::OnTypeSelect>(this));
  Listen(UIMsg::Fashion_Quality_Select, On<&FashionScreen::OnQualitySelect>(this));
  Listen(UIMsg::Fashion_IsHave_Select, On<&FashionScreen::OnIsHaveSelect>(this));
  Listen(UIMsg::Fashion_Select, On<&FashionScreen::OnSelect>(this));
  Listen(UIMsg::Fashion_Buy, On<&FashionScreen::OnBuy>(this));
  Listen(UIMsg::Refresh_Currency, On<&FashionScreen::ShowPrices>(this));  // the shop above has sold what they cost
  Listen(UIMsg::Fashion_Dressup_Change, On<&FashionScreen::OnDressupChange>(this));
  Listen(UIMsg::RedPoint_Refresh, On<&FashionScreen::OnRedPointRefresh>(this));
  SetUp();
  ShowScreenBehind<PassportScreen>(false);
  SetComponentForPCVersion();
}

void FashionScreen::SetUp() {
  auto store = Store();
  // For somebody else both values were set before loading and must not be overwritten with the
  // player's own.
  if (IsOwn()) {
    roleId = store->RoleJobId();
    skillType = store->RoleBaseInfo->skill_type();
  }
  BindButtons();
  InitJobButtons();
  InitFashionTypeBtnList();
  if (IsOwn()) {
    InitLocalFashionInfoList();
  } else {
    InitOtherRoleFashionInfoList();
    // Has to come after InitJobButtons, which shows the job buttons that this hides again.
    HideOwnActions();
  }
  ClearDetails();
  // The texture reaches renderTx through the callback, and the next statement already reads it, so
  // the callback must have run by then. OnClose releases the texture.
  Ex::SetRenderTexture(
      control->camera3D, [this](Handle<RenderTexture> texture) { renderTx = texture; }, 1800, 1800);
  control->testure3D->mainTexture = renderTx;
  tempPlayerMain = AppGlobal::ActiveGameWrold->Make<EntityPlayerMain>();
  LoadDefaultWeapon();
  auto& jobs = control->btnJobPreviewList;
  // The style is clamped to the buttons there are: with three of them, -1 gives button 0 and 5
  // gives button 2. The click goes through because curJobBtn is still empty, and it starts the
  // first UpdateCurrentJob.
  OnClickJob(jobs.at(std::min(static_cast<size_t>(std::max(skillType, 0)), jobs.size() - 1)));
}

void FashionScreen::BindButtons() {
  auto& c = *control;
  TittleBar::ShowTittle(true, On<&FashionScreen::GoBack>(this), "");
  auto bar = TittleBar::instance;
  TittleBar::HideBackground();
  // Only the first two values are new; top and bottom are read from the button and kept. The title
  // bar is shared with other screens, so OnClose resets the anchor.
  if (auto back = bar->btnClose->Get<Widget>())
    bar->SetBtnCloseAnchor(
        {0, 120, static_cast<float>(back->topAnchor.absolute), static_cast<float>(back->bottomAnchor.absolute)});
  c.dragObject->DragPanel = On<&FashionScreen::OnDragModel>(this);
  // Each handler captures the counter's value before it is raised, so the first button sends 0,
  // which stands for all qualities, the second sends 1, and so on.
  for (int32 quality = 0; auto& button : c.btnQualityList)
    BindClick(button, {this, [quality = quality++] {
                         MessageDispatcher<UIMsg>::SendMessage(UIMsg::Fashion_Quality_Select, 0, quality);
                       }});
  BindClick(c.btnIsHave, {this, [this] {
                            SoundManager::PlayUISound(BtnNormalClick);
                            MessageDispatcher<UIMsg>::SendMessage(UIMsg::Fashion_IsHave_Select, 0, isHave);
                          }});
  // Makes the handler for opening or closing the quality list. The flag is captured by value,
  // since the handler outlives this call; only opening makes a sound.
  auto showQualities = [this](bool isShown) {
    return Action<Handle<SceneObject>>(this, [this, isShown] {
      if (isShown) SoundManager::PlayUISound(BtnNormalClick);
      Show(control->goQualityLimit, isShown);
    });
  };
  BindClick(c.btnOpenQualitySelect, showQualities(true));
  BindClick(c.goCloseQualitySelect, showQualities(false));
  BindClick(c.btnClose, [](auto) { TittleBar::InvokebtnClose(); });
  for (auto& button : c.btnJobPreviewList) BindClick(button, On<&FashionScreen::OnClickJob>(this));
  BindClick(c.btnBuy, On<&FashionScreen::OnClickBuy>(this));
  BindClick(c.btnPutOff, On<&FashionScreen::OnClickPutOff>(this));
  BindClick(c.btnReset, On<&FashionScreen::OnClickReset>(this));
  BindClick(c.btnPreview, On<&FashionScreen::OnClickPreview>(this));
  BindClick(c.btnCancelPreview, On<&FashionScreen::OnClickCancelPreview>(this));
  BindClick(c.btnGuide, On<&FashionScreen::OnClickGuide>(this));
  BindClick(c.btnPutOn, On<&FashionScreen::OnClickPutOn>(this));
  c.scFashionList->onMomentumMove.Add(On<&FashionScreen::OnSCDrag>(this));
  c.wrapContent->onInitializeItem.Add(On<&FashionScreen::OnInitializeItem>(this));
}

// ---- Jobs

// Heroes without buttons of their own have plain ones; styles that a hero lacks have no button.
void FashionScreen::InitJobButtons() {
  // Null for a hero without an entry in JobLooks; his buttons then keep their sprite and take the
  // job name of the row.
  auto* looks = JobLooks().Find(roleId);
  for (size_t style = 0; auto& button : control->btnJobPreviewList) {
    auto row = DataManager::Instance()->GetJobChangeByIDJOB(roleId, static_cast<int32>(style));
    button->name = std::to_string(row->other_job_id());
    // A row with id 0 counts as missing. The role's own style keeps its button even then: with
    // skillType 1, button 1 shows in any case, button 2 only if its row has an id.
    Show(button, static_cast<int32>(style) == skillType || row->id() != 0);
    if (looks) button->Get<Sprite>()->spriteName = (*looks)[style].sprite;
    if (auto name = button->GetBelow<Label>(true))
      name->SetText(GetUIText(looks ? (*looks)[style].name : row->job_name()));
    Show(button->Find("goSelect"), false);
    style++;
  }
}

void FashionScreen::OnClickJob(Handle<SceneObject> button) {
  // A second click on the same job would only load the same figure again. The old mark must be
  // removed before curJobBtn changes, as that is the only record of which button carries it.
  if (button == curJobBtn) return;
  SoundManager::PlayUISound(ChoseDrop);
  if (curJobBtn) Show(curJobBtn->Find("goSelect"), false);
  Show(button->Find("goSelect"), true);
  curJobBtn = button;
  auto& jobs = control->btnJobPreviewList;
  // The button's place in the list is the style.
  UpdateCurrentJob(static_cast<int32>(std::ranges::find(jobs, button) - jobs.begin()));
}

void FashionScreen::HideOwnActions() {
  auto& c = *control;
  for (auto& button : c.btnJobPreviewList) Show(button, false);
  for (auto& button : {c.btnOpenQualitySelect, c.btnIsHave->object, c.btnReset}) Show(button, false);
  for (auto& type : fashionTypeButtonItemList) type->SetRedPoint(false);
}

// ---- The chosen fashion

void FashionScreen::OnSelect(const Message<UIMsg>& message) {
  // The message carries the cell; one without a fashion is ignored.
  if (auto cell = message.data.As<FashionInfoItem>(); cell && cell->info) Select(cell->info);
}

void FashionScreen::Select(Shared<FashionInfo> fashion) {
  auto& row = *fashion->data;
  // Refused before anything changes, so the earlier selection, its details and the figure stay.
  // The test uses the job picked on the page, not the one the role has now.
  if (!Lists(row.job_limit(), curOnlyJobId)) return Tip("UIFashionScreen_JobLimit");
  selectFashion = fashion;
  MarkSelection();
  ShowDetails(*fashion);  // what the buttons act on
  auto news = TempFashionInfo();
  // Comes before the question about hair and helmet, so a fashion counts as looked at even if the
  // player then declines. A fashion without an entry was never new and is left alone.
  if (auto* isSeen = news->NewFashionDic().Find(row.fashion_id()); isSeen && !*isSeen) {
    news->SetNewFashionInfo(row.fashion_id());
    if (auto cell = GetFashionInfoItem(row.fashion_id())) cell->SetRedPoint(false);
  }
  const bool isHair = row.fashion_type() == FT_Hair;
  // While the question is open nothing is tried on, though the fashion is already selected and its
  // details are shown. The dialog calls Select again if the player agrees.
  if ((isHair || row.fashion_type() == FT_Helmet) && AsksToTakeOff(isHair ? FT_Helmet : FT_Hair, fashion)) return;
  // A weapon may belong to one state only, and "0" means no limit. With the figure in state 1 and
  // a limit of "2", the figure changes to state 2 first, so that the weapon is tried on in a state
  // that fits it.
  if (row.fashion_type() == FT_Weapon && row.state_limit() != "0" && !Lists(row.state_limit(), currentStatus)) {
    currentStatus = currentStatus == 1 ? 2 : 1;
    FashionControl::ModelStateChange(GoModel(), curOnlyJobId, currentStatus);
  }
  TryOnFashion(fashion);
}

// Hair and helmets can't be worn together.
bool FashionScreen::AsksToTakeOff(int32 type, Shared<FashionInfo> fashion) {
  // Only pieces active on the figure count, not what the server has as worn.
  auto isInTheWay = [type](auto& piece) { return piece->isActive && piece->fashionData->fashion_type() == type; };
  auto found = std::ranges::find_if(wearFashionList, isInTheWay);
  if (found == wearFashionList.end()) return false;
  // The piece is made inactive before Select runs again; otherwise the search would find it once
  // more and the question would return. The shared pointers keep piece and fashion alive until the
  // player answers.
  auto takeOff = [this, piece = *found, type, fashion] {
    FashionControl::ShowModelHead(type == FT_Helmet, GoModel());
    piece->SetFashionActive(false);
    Select(fashion);
  };
  GameUIRoots::ShowDialogExImpl("", GetUIText("UIPopTips_AutoUnfashionTip"), PopDlgStyle::PS_YESNO,
                                Action<>(this, takeOff));
  return true;
}

void FashionScreen::ClearSelection() {
  selectFashion = nullptr;
  MarkSelection();
}

bool FashionScreen::IsWorn(const FashionInfo& fashion) const {
  // Asks for the role in its present style, so a fashion worn only in the other style counts as
  // not worn.
  return fashion.IsHave() && IsCurrentStateWear(*fashion.info, FashionInfoManager::Wearer(), 0);
}

void FashionScreen::ShowDetails(const FashionInfo& fashion) {
  auto& c = *control;
  ShowActions(fashion);
  Show(c.goFashionDes, true);
  Show(c.lbSelectFashionName, true);
  Show(c.goNothingChosen, false);
  c.lbSelectFashionDes->SetText(GetUIText(fashion.data->fashion_des()));
  c.lbSelectFashionName->SetText(GetUIText(fashion.data->fashion_name()));
  c.lbFashionEntry->SetText(GetUIText("UIFashionScreen_FashionSource") + "[f7e5be]" +
                            GetUIText(fashion.data->getroad()));
  // Position and clip offset are reset together, so that a new description starts at the top even
  // if the last one was scrolled.
  c.panelFashionDes->object->localPosition = {};
  c.panelFashionDes->clipOffset = {};
}

void FashionScreen::ShowActions(const FashionInfo& fashion) {
  // At most one of the two becomes true, and both stay false for a fashion that the account has or
  // that belongs to somebody else.
  bool canBuy = false, canFind = false;
  if (IsOwn() && !fashion.IsHave()) {
    const auto price = fashion.Price();
    // Only the first item of the price decides here. If it costs 10 and the bag holds 4, the role
    // is poor: with a guide id the guide button replaces the buy button, with guide id 0 the buy
    // button stays but isn't marked as the main one. An empty price is never poor.
    const bool isPoor = !price.empty() && Store()->GetRoleBagItemNumByDataId(price.begin()->key) < price.begin()->value;
    canFind = isPoor && fashion.data->guid_id() != 0;
    canBuy = !canFind;
    MarkMain(*control->btnBuy, !isPoor);
  }
  Show(control->btnBuy, canBuy);
  Show(control->btnGuide, canFind);
  Show(control->btnPutOff, IsOwn() && fashion.IsHave() && IsWorn(fashion));
  Show(control->btnPutOn, IsOwn() && fashion.IsHave() && !IsWorn(fashion));
  MarkMain(*control->btnPutOn, IsAbleWear(*fashion.data, Store()->OnlyJobId(), 0));  // not what his other style holds
}

void FashionScreen::ClearDetails() {
  auto& c = *control;
  for (auto& part : {c.btnBuy, c.btnPutOff, c.btnPutOn, c.btnGuide, c.goFashionDes}) Show(part, false);
  Show(c.lbSelectFashionName, false);
  // The hint to choose something makes sense only if the list has something to choose from.
  Show(c.goNothingChosen, !currentShowFashionList.empty());
}

// ---- Buying

void FashionScreen::OnClickBuy() {
  if (!selectFashion) return;
  // Unlike ShowActions, this goes through all items of the price, so a purchase can still be
  // refused when the first item suffices. Nothing is sent then.
  for (auto& [item, count] : selectFashion->Price())
    if (Store()->GetRoleBagItemNumByDataId(item) < count) {
      Tip("EcItemOverlapCountNoEnough");
      return SoundManager::PlayUISound(NoClick);
    }
  SoundManager::PlayUISound(BtnNormalClick);
  // Sends the row's id, as a fashion not yet owned has no record id. The entry changes only when
  // the reply reaches OnBuy.
  CClientSendMessage::SendFashionBuyReq(selectFashion->DataId());
}

void FashionScreen::ShowPrices() {
  // Each cell in use is filled again from the entry it already has; the list itself and its order
  // stay.
  for (auto& row : control->itemRowList)
    for (auto& cell : row->itemList)
      if (cell->info) cell->Init(cell->info);
  if (IsOwn()) UpdateBtnRedPoint();
  MarkSelection();
  if (selectFashion) ShowActions(*selectFashion);
}

void FashionScreen::OnBuy(const Message<UIMsg>& message) {
  // The message holds a pointer to a shared pointer, and either may be empty.
  auto bought = message.data.As<Shared<FashionNetInfo>>();
  if (!bought || !*bought) return;
  const int32 id = (*bought)->data_id();
  // Two ids are in play: the record id finds the fashion in the store, the data id below finds the
  // item to show. A record that isn't in the list ends here, without the window of what was
  // obtained.
  if (!TakeRecord((*bought)->id())) return;
  ShowPrices();  // others may cost the same goods
  if (selectFashion) TryOnFashion(selectFashion);
  if (auto item = DataManager::Instance()->GetItemInfoByEffValue(id))
    GetItemScreen::Fill([item = item->id()](GetItemScreen& screen) {
      screen.AddItem(item, 1);
      screen.StartAction();
      screen.InitTitle("uiAchObtainTips");
    });
  MessageDispatcher<UIMsg>::SendMessage(UIMsg::RedPoint_Refresh, 0, RedPointType::FASHIONSCREEN);
}

// What the store keeps of a fashion now belongs to its entry, whether that is in view or not.
bool FashionScreen::TakeRecord(int32 recordId) {
  // The store must have taken the reply before this is called, since the record is read from there
  // and not from the message.
  auto kept = TempFashionInfo()->GetFashionInfoById(recordId);
  if (!kept) return false;
  bool isListed = false;
  for (auto& entry : tempInfoList) {
    if (entry->DataId() != kept->DataId()) continue;
    // This alone turns the entry into an owned one, as IsHave only asks whether info is present.
    // The entry object stays the same, so whoever shares it, such as a cell, sees the change.
    entry->info = kept->info;
    isListed = true;
    // Cells are reused while scrolling, so the cell is filled again only if it still shows this
    // very entry.
    if (auto cell = GetFashionInfoItem(entry->DataId()); cell && cell->info == entry) cell->Init(entry);
  }
  MarkSelection();
  return isListed;
}

void FashionScreen::TakeRecords() {
  bool areListed = true;
  // The &= doesn't short-circuit, so TakeRecord runs for each fashion even after one was missing
  // from the list.
  for (auto& own : TempFashionInfo()->FashionInfoList()) areListed &= TakeRecord(own->Id());
  if (!areListed && IsOwn()) RefreshItemFashionList();  // it was a secret until now
  // Whether the fashion is owned or worn may have changed, and the buttons depend on both.
  if (selectFashion) ShowActions(*selectFashion);
}

// ---- Wearing

void FashionScreen::OnClickPutOn() {
  if (IsDoubleClick()) return;
  if (!selectFashion) return Refuse("PushTipSelectFashion");
  // Two refusals: if the page shows the role's own style, the job limit is named; otherwise the
  // player learns that the fashion is for another style, since the figure may wear what the role
  // can't put on now.
  if (!IsAbleWear(*selectFashion->data, Store()->OnlyJobId(), currentStatus))
    return Refuse(curSkillType == skillType ? "UIFashionScreen_JobLimit"
                                            : "uiFashionOtherStyle");  // the figure wears it
  // Set before the request, as the reply doesn't tell OnDressupChange which of the two messages to
  // show.
  isPutOn = true;
  TempFashionInfo()->PutOnFashion(selectFashion);
}

void FashionScreen::OnDressupChange(const Message<UIMsg>& message) {
  auto changes = message.data.As<Shared<Proto::CS::FashionUpateRes>>();
  if (!changes || !*changes) return;
  // The reply may hold several records, for instance when one fashion takes the place of another,
  // so each is taken over before the figure is dressed.
  for (auto& record : (*changes)->update_fashion()) TakeRecord(record.id());
  if (selectFashion) TryOnFashion(selectFashion);  // he may have kept the figure's hair on before
  UISuspendTextMgr::PushEither(isPutOn, "UIFashionScreen_PutOnSuccess", "UIFashionScreen_PutOffSuccess");
}

// ---- Where it comes from

void FashionScreen::OnClickGuide() {
  if (!selectFashion) return;
  const int32 id = selectFashion->data->guid_id();
  // Checked before this screen is hidden or closed, so that it stays if the guide can't be opened.
  if (!QuestTrackScreen::CheckFunctionOpen(id)) return;
  auto guide = DataManager::Instance()->GetQuestGuideById(id);
  constexpr int32 kPassport = 10, kRoom = 11;  // they open above this screen and bring it back
  if (guide->guide_type() == kPassport || guide->guide_type() == kRoom)
    Show(control, false);
  else
    TittleBar::InvokebtnClose();
  QuestTrackScreen::NewQuestGuide(guide->id());
}

// ---- Only the figure

void FashionScreen::OnClickPreview() {
  SoundManager::PlayUISound(BtnNormalClick);
  ShowFigureAlone(true);
}
void FashionScreen::OnClickCancelPreview() {
  SoundManager::PlayUISound(BtnBack);
  ShowFigureAlone(false);
}
void FashionScreen::ShowFigureAlone(bool isAlone) {
  auto& c = *control;
  Show(TittleBar::instance->tittleOBJ, !isAlone);
  for (auto& part : c.goList) Show(part, !isAlone);
  Show(c.btnCancelPreview, isAlone);
  auto picture = c.testure3D->object;
  // Alone, the picture moves 149 units to the right, from -1174 to -1025; its height is kept.
  picture->localPosition = {isAlone ? -1025.0f : -1174.0f, picture->localPosition.y, 0};
  const Vector3 shift = c.originalPos->localPosition;
  // The shift is relative, so calls with true and false must alternate. With a shift of 100, a
  // background at 0 goes to -100 and back to 0; two calls with true would leave it at -200.
  c.goBg->localPosition = isAlone ? c.goBg->localPosition - shift : c.goBg->localPosition + shift;
}

// ---- Closing

void FashionScreen::OnClose() {
  // Closing twice would send the request to the guild and show the screens behind a second time.
  if (IsClosed()) return;
  ScreenBase::OnClose();
  UINetWaitting::RemoveByTag(kLoadWait);
  if (renderTx) {
    // Camera and picture let go of the texture before it is released, so neither is left with one
    // that no longer exists.
    control->camera3D->targetTexture = nullptr;
    control->testure3D->mainTexture = nullptr;
    Ex::ReleaseRenderTexture(renderTx);
  }
  // The next opening shows the player's own wardrobe again unless somebody calls
  // SetRoleFashionInfo first.
  SetRoleFashionInfo(FashionShowType::Self, 0, 0, nullptr);
  ShowScreenBehind<PassportScreen>(true);
  ShowScreenBehind<RoleInfoScreen>(true);
  if (GameUIRoots::Get<RoleInfoScreen>()) RunOnMain([] { TittleBar::ShowTittle(false); });  // it has a head of its own
  if (TittleBar::instance) TittleBar::instance->ResetBtnCloseAnchor();
  Destroy(FashionRoleModel);
  CClientSendMessage::SendMemberCurrentStateReq(GuildGameState::CampStroll, "", "");  // the hall dresses him anew
}

// ---- The background, for displays of any width

void FashionScreen::SetComponentForPCVersion() {
  auto& c = *control;
  Show(c.PCbg, true);
  Show(c.goBg, false);
  // From here on goBg means the wide background, so ShowFigureAlone moves the one that is seen.
  c.goBg = c.PCbg;
  // Without this widget there is nothing to tie the menu to, and the layout stays as it was
  // loaded.
  if (!c.fitFullScreenWidget) return;
  Tie(c.leftMenuBg, c.fitFullScreenWidget->object, {0, -6}, {0, 136}, {0, 0}, {1, 0});
  Tie(c.role3DRT, c.PCbg, {0, 272}, {1, -346}, {0, 124}, {0.5f, 410});
}

SCREEN(FashionScreen);

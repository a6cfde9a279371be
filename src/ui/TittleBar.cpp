/*
 * Keeps a global stack of titles and draws its last entry on the one bar instance. A push adds an
 * entry and shows it; a close takes the last one off, calls its action and draws the entry below.
 * Update drops entries whose action is gone, so a title can't outlast its page. Since the stack
 * lives apart from the bar, a push without a bar is still kept but draws nothing. CoverTitle hides
 * the bar for its own lifetime and hands the duty of showing it again to the cover above if it
 * ends first.
 */
#include "ui/TittleBar.h"

#include "com/com_role.pb.h"
#include "core/ExUIEvent.h"
#include "core/MessageDispatcher.h"
#include "core/MsgConst.h"
#include "core/UIMsg.h"
#include "data/DataManager.h"
#include "data/Formatting.h"
#include "data/KnownIds.h"
#include "data/TableEnums.h"
#include "engine/scene/Device.h"
#include "engine/ui/EventCamera.h"
#include "engine/ui/Widgets.h"
#include "features/guide/RecommendScreen.h"
#include "lang/Statics.h"
#include "net/NetDataMgr.h"
#include "ui/GameUIRoots.h"
#include "ui/widgets/FitScreen.h"

class PowerBuyScreen;
class SkillLinkScreen;

// ShowTittle and ShowTittleNew fill this by position, so the order of the fields must match their
// lists. They leave out hasBackground, which therefore starts as true.
struct TittleBar::TitleData {
  Callback _eventCallback;
  std::string tittle;
  bool isSkillTree = false;
  int32 depth = 0, order = 0;
  std::optional<std::vector<TittleConType>> showTittleConType;  // none: currencies, and energy or skill points
  bool isShowHardMode = false;
  bool hasBackground = true;
};

namespace {

void RecommendFor(int32 item) {
  Click();
  RecommendScreen::OpenRecommendScreenByItemId(item);
}

}  // namespace

// The titles, the present one last. They outlive the bar.
std::vector<TittleBar::TitleData>& TittleBar::Entries() { return Global<std::vector<TitleData>>(); }

// --- entries ---

void TittleBar::ShowTittle(bool show, Callback _eventCallback, const std::string& tittle, bool isSkillTree, int32 depth,
                           int32 order, bool isShowHardMode) {
  // With show false nothing happens at all: the bar isn't hidden and no entry goes. The nullopt
  // leaves the choice of groups to Show.
  if (show) Push({std::move(_eventCallback), tittle, isSkillTree, depth, order, std::nullopt, isShowHardMode});
}

void TittleBar::ShowTittleNew(bool show, Callback _eventCallback, const std::string& tittle, int32 depth, int32 order,
                              bool isShowHardMode, std::vector<TittleConType> tittleConType) {
  // isSkillTree is false here and counts only when Show falls back on the default groups, whose
  // third one is then pow.
  if (show) Push({std::move(_eventCallback), tittle, false, depth, order, std::move(tittleConType), isShowHardMode});
}

void TittleBar::Push(TitleData entry) {
  if (!entry._eventCallback) return;
  Entries().push_back(std::move(entry));
  if (!instance) return;
  ShowTittle(true);
  instance->Show(Entries().back());
}

void TittleBar::ShowTittle(bool show) {
  if (!instance) return;
  // Each showing puts the close button back to the offsets saved in Awake. A screen that moves the
  // button must therefore do so after it has pushed its title.
  if (show) instance->SetBtnCloseAnchor(instance->btnCloseAnchor_);
  instance->tittleOBJ->SetActive(show);
  // The ground follows the last entry; with an empty stack it is simply shown and hidden with the
  // bar.
  instance->goBg->SetActive(show && (Entries().empty() || Entries().back().hasBackground));
}

// Leaves the stack alone, so title and groups last only until an entry is drawn again. The groups
// gem, coin and hunYu stay as they were. The bar must exist.
void TittleBar::ShowTittle(const std::string& tittle, bool isSkillTree) {
  ShowTittle(true);
  SetLittle(tittle);
  instance->lbItemNumSkill->object->Parent()->SetActive(isSkillTree);
  instance->lbItemNumPower->object->Parent()->SetActive(!isSkillTree);
  instance->lbItemNumTalent->object->Parent()->SetActive(false);
}

static std::vector<CoverTitle*>& Covers() { return Global<std::vector<CoverTitle*>>(); }  // the highest last

// The state is read before the bar is hidden, so of several covers lying on each other only the
// one that found the bar visible starts with true.
CoverTitle::CoverTitle() : wasSeen_(TittleBar::instance && TittleBar::instance->tittleOBJ->ActiveSelf()) {
  if (wasSeen_) TittleBar::ShowTittle(false);
  Covers().push_back(this);
}
CoverTitle::~CoverTitle() {
  auto& covers = Covers();
  const auto own = std::ranges::find(covers, this);
  // Say A covers a visible bar (true) and B then comes above it (false). If B goes first, it does
  // nothing and A shows the bar later. If A goes first, B takes over the true and shows the bar
  // when it goes.
  if (own != covers.end() && own + 1 != covers.end())  // a page above it covers the bar, too, and gives it back
    (*(own + 1))->wasSeen_ |= wasSeen_;
  else if (wasSeen_ && TittleBar::CanPopClose())
    TittleBar::ShowTittle(true);
  // Erased last, because own and its neighbour are still needed above.
  if (own != covers.end()) covers.erase(own);
}

void TittleBar::SetLittle(const std::string& con) { instance->LbBagTitle->SetText(con); }

void TittleBar::ShowTittleTalent(const std::string& tittle) {
  if (Entries().empty()) return ShowTittle(false);
  // The entry is changed along with the bar, so the new title and groups are there again when a
  // title above is closed by a click.
  auto& entry = Entries().back();
  entry.tittle = tittle;
  entry.showTittleConType = {TittleConType::gem, TittleConType::coin, TittleConType::talentNum};
  ShowTittle(true);
  SetLittle(tittle);
  instance->SetItemActive(*entry.showTittleConType);
}

void TittleBar::ShowHardMode(bool isShowHardMode) {
  if (Entries().empty()) return;
  // Kept in the entry too, since Show sets the icon from it whenever the title comes back.
  Entries().back().isShowHardMode = isShowHardMode;
  instance->ShowHardModeIcon(isShowHardMode);
}

void TittleBar::HideBackground() {
  if (Entries().empty() || !instance) return;
  Entries().back().hasBackground = false;
  instance->goBg->SetActive(false);
}

int32 TittleBar::GetTitleStackCount() { return static_cast<int32>(Entries().size()); }

// The entry below comes back; called from code, it does so without its own choice of groups.
void TittleBar::Close(Handle<SceneObject> clicked, bool keepsGroups) {
  if (!Entries().empty()) {
    // The entry leaves the stack before its action runs, so an action that pushes or removes
    // titles finds the stack without it. The local copy keeps the action alive during the call.
    auto entry = std::move(Entries().back());
    Entries().pop_back();
    Guard("close of a title", [&] { entry._eventCallback(clicked); });
  }
  // Looks at the stack afresh, as the action may have changed it.
  ShowLast(keepsGroups);
}

void TittleBar::ShowLast(bool keepsGroups) {
  ShowTittle(!Entries().empty());  // whoever has closed may have hidden the bar for himself
  if (instance && !Entries().empty()) instance->Show(Entries().back(), keepsGroups);
}

// A page that is gone takes its title along, whoever has closed it. One that lies above has set the bar for itself.
void TittleBar::Update() {
  TakeAway([](auto& entry) { return entry._eventCallback.IsGone(); });
}

void TittleBar::TakeAway(auto isGone) {
  // Asked before the erasing, since afterwards another entry is the last. When only lower entries
  // go, what is seen stays right and nothing is redrawn.
  const bool wasLast = !Entries().empty() && isGone(Entries().back());
  std::erase_if(Entries(), isGone);
  if (!wasLast || !instance) return;
  // ShowLast turns the bar on whenever an entry is left, so its state is read first and a hidden
  // bar can be hidden again.
  const bool isSeen = instance->tittleOBJ->ActiveSelf();
  ShowLast(true);
  if (!isSeen) ShowTittle(false);  // a page with a head of its own lies above, and gives the bar back
}

// The action gets a null handle, and the entry below comes back with the default groups even if it
// had chosen its own.
void TittleBar::InvokebtnClose() { Close(nullptr, false); }
// Takes the last entry off without calling its action or touching the bar, unlike the form with
// own, which redraws.
void TittleBar::PopCloseNoClick() {
  if (!Entries().empty()) Entries().pop_back();
}
// Removes each entry whose action equals own, wherever it lies in the stack; the bar is redrawn
// only if the last one was among them.
void TittleBar::PopCloseNoClick(const Callback& own) {
  TakeAway([&](auto& entry) { return entry._eventCallback == own; });
}
// The actions of the dropped titles aren't called.
void TittleBar::ClearTittleBar() {
  ShowTittle(false);
  Entries().clear();
}

// --- what is seen ---

void TittleBar::Show(const TitleData& entry, bool keepsGroups) {
  using enum TittleConType;
  SetTopCurrency();
  iPanel->depth = entry.depth;
  iPanel->sortingOrder = entry.order;
  SetLittle(entry.tittle);
  goBg->SetActive(entry.hasBackground);
  // An entry from ShowTittle has no list and gets gem, coin and pow, or skillNum in place of pow
  // for a skill tree. One from ShowTittleNew gets its own list unless keepsGroups is false.
  if (entry.showTittleConType && keepsGroups)
    SetItemActive(*entry.showTittleConType);
  else
    SetItemActive({gem, coin, entry.isSkillTree ? skillNum : pow});
  ShowHardModeIcon(entry.isShowHardMode);
}

void TittleBar::SetItemActive(const std::vector<TittleConType>& groups) {
  // The order must match TittleConType, which starts at 1: lbItemNumJewels stands for gem (1),
  // lbItemNumGold for coin (2), and so on to lbItemNumHunYu for hunYu (6). A new type needs its
  // label at the same place.
  const Handle<Label> amounts[] = {lbItemNumJewels, lbItemNumGold,   lbItemNumPower,
                                   lbItemNumSkill,  lbItemNumTalent, lbItemNumHunYu};  // by type
  // Each group is set either way, so those of the title before don't linger; an empty list hides
  // all six.
  for (int32 type = 1; auto& amount : amounts)
    amount->object->Parent()->SetActive(Has(groups, static_cast<TittleConType>(type++)));
}

// Fills the labels whether or not their groups are active, so SetItemActive can switch a group on
// without filling it.
void TittleBar::SetTopCurrency() {
  auto role = Store()->RoleBaseInfo;
  lbItemNumGold->SetText(Ex::ChangeCurrencyByW(static_cast<int32>(role->gold())));
  lbItemNumJewels->SetText(std::to_string(role->diamond()));
  lbItemNumHunYu->SetText(std::to_string(role->hunyu()));
  lbItemNumPower->SetText(std::to_string(Store()->GetRoleEnergyCurrent()));
  RefreshCount();
  RefreshTalentNum();
}

void TittleBar::RefreshCount() { SetTxt(lbItemNumSkill, Store()->GetRoleBagItemNumByDataId(kSkillPoint)); }
void TittleBar::RefreshTalentNum() { SetTxt(lbItemNumTalent, Store()->GetRoleBagItemNumByDataId(kTalentPoint)); }

void TittleBar::ShowHardModeIcon(bool show) {
  auto data = DataManager::Instance();
  const int32 mode = Store()->DifficultyMode();
  // The usual one goes without saying: "Normal" above the hard levels of the map would only confuse.
  const bool isOpen = show && mode > 1 && data->IsFunctionOpen(FunctionType::ChangeHardMode);
  // An empty sprite name and an empty text stand for no icon; the objects themselves stay active.
  spHardMode->spriteName = isOpen ? data->GetHardModeIconName(mode, false).second : "";
  lbHardMode->SetText(isOpen ? data->GetHardModeNameWithColor(mode) : "");
}

void TittleBar::SetBtnCloseAnchor(Vector4 offsets) {
  auto widget = btnClose->Get<Widget>();
  if (!widget) return;
  // Only the absolute offsets are replaced; what the anchors are tied to stays. UpdateAnchors then
  // applies them at once.
  widget->leftAnchor.absolute = ToInt(offsets.x);
  widget->rightAnchor.absolute = ToInt(offsets.y);
  widget->topAnchor.absolute = ToInt(offsets.z);
  widget->bottomAnchor.absolute = ToInt(offsets.w);
  widget->UpdateAnchors();
}

void TittleBar::ShowOrHideResources(bool show) {
  if (resourceOBJ) resourceOBJ->SetActive(show);
  if (goBg) goBg->SetActive(show);
  if (!show) HideBackground();  // nor does it come back with the page
}

// --- buttons ---

// The page below has the same button: a second click isn't meant for it.
void TittleBar::BtnCloseClick(Handle<SceneObject> obj) {
  EventCamera::ShowsOther();
  Close(obj, true);
}

void TittleBar::OnClickCurrencyAdd(int32 id) {
  // Noted before the shop is asked for, because EnterPayShop uses up the list when the shop opens.
  // The bar's own object goes along as the screen behind.
  if (auto screen = GameUIRoots::GetUI(ScreenRow::Of<SkillLinkScreen>().name))
    GameUIRoots::AddShopHideObj(screen->mPanelRoot);
  GameUIRoots::OpenChangeCurrency(id, object);
}

// --- life ---

void TittleBar::Awake() {
  instance = this;
  // ShowTittle and ResetBtnCloseAnchor go back to these offsets, so they have to be read before
  // anything moves the button.
  if (auto widget = btnClose->Get<Widget>()) {
    auto offset = [](const Anchor& anchor) { return static_cast<float>(anchor.absolute); };
    btnCloseAnchor_ = {offset(widget->leftAnchor), offset(widget->rightAnchor), offset(widget->topAnchor),
                       offset(widget->bottomAnchor)};
  }
}

void TittleBar::Start() {
  auto adds = [this](int32 id) { return Action<Handle<SceneObject>>(this, [this, id] { OnClickCurrencyAdd(id); }); };
  BindClick(btnPowerAdd, [](auto) {
    Click();
    GameUIRoots::Open<PowerBuyScreen>();
  });
  BindClick(btnGuBiAdd, adds(kGold));
  BindClick(btnHunShiAdd, adds(kDiamonds));
  BindClick(btnHunYuAdd, adds(kHunYu));
  BindClick(btnClose, On<&TittleBar::BtnCloseClick>(this));
  BindClick(btnSkillAdd, [](auto) { RecommendFor(kSkillPoint); });
  BindClick(btnTalentAdd, [](auto) { RecommendFor(kTalentPoint); });
  // Lays the bar out for the present size; the listener added next repeats it when the size
  // changes.
  InitTitleBar();
  UIRoot::OnScreenResize().Add(On<&TittleBar::InitTitleBar>(this));
}
// Must name the same method and object as the Add in Start, or the event would keep a listener of
// a destroyed bar.
void TittleBar::OnDestroy() { UIRoot::OnScreenResize().Remove(On<&TittleBar::InitTitleBar>(this)); }

void TittleBar::OnEnable() {
  MessageDispatcher<MsgConst>::AddListener(MsgConst::Msg_ServerRoleInfoChange, On<&TittleBar::SetTopCurrency>(this));
  MessageDispatcher<UIMsg>::AddListener(UIMsg::Refresh_Currency, On<&TittleBar::SetTopCurrency>(this));
  // Changes announced while the bar was disabled had no listener here, so the amounts are read
  // anew.
  SetTopCurrency();
}
void TittleBar::OnDisable() {
  MessageDispatcher<MsgConst>::RemoveListener(MsgConst::Msg_ServerRoleInfoChange, On<&TittleBar::SetTopCurrency>(this));
  MessageDispatcher<UIMsg>::RemoveListener(UIMsg::Refresh_Currency, On<&TittleBar::SetTopCurrency>(this));
}

// Along the upper edge of the display: title right of the close button, currencies at the other end.
void TittleBar::InitTitleBar() {
  auto top = object->GetAbove<UIRoot>();
  auto background = goBg->Get<Widget>();
  float edge = 320;  // the upper one of the display
  // With fitHeight the display is 640 units high, so the edge is at 320 and 1920x1080 gives a
  // ground about 1137 wide. Otherwise it is 1422 wide, and 1024x768 puts the edge at 768 * 711 /
  // 1024 = 533.25.
  if (top && top->fitHeight) {
    background->SetWidth(Display::width * 640 / std::max(Display::height, 1));
    object->localPosition = {-20, 300, 0};
  } else {
    background->SetWidth(1422);
    edge = static_cast<float>(Display::height) * 711 / static_cast<float>(std::max(Display::width, 1));
    object->localPosition = {0, edge - 25, 0};
  }
  // As the heads of pages lie: from side to side.
  const float half = static_cast<float>(background->Height()) / 2;
  // The position is relative to the bar, so the bar's own offset is taken off. With the edge at
  // 320, a ground 100 high and the bar at {-20, 300, 0}, it becomes {20, -30, 0}: centred, with
  // its upper side on the edge.
  goBg->localPosition = Vector3(0, edge - half) - object->localPosition;

  Tie(LbBagTitle, btnClose, {1, 20}, {1, 500}, {0, -10}, {1, 10});
  resourceOBJ->localScale = Vector3::one * 0.65f;
  Tie(resourceOBJ->GetOrAdd<Widget>(), goBg, {0, 0}, {1, -60}, {0, 0}, {1, 0});
}

void TittleBar::Fields(FieldList& f) {
  f("tittleOBJ", tittleOBJ)("goBg", goBg)("resourceOBJ", resourceOBJ)("btnClose", btnClose)("LbBagTitle", LbBagTitle);
  f("btnPowerAdd", btnPowerAdd)("btnGuBiAdd", btnGuBiAdd)("btnHunShiAdd", btnHunShiAdd)("btnHunYuAdd", btnHunYuAdd);
  f("btnSkillAdd", btnSkillAdd)("btnTalentAdd", btnTalentAdd)("lbItemNumGold", lbItemNumGold);
  f("lbItemNumJewels", lbItemNumJewels)("lbItemNumPower", lbItemNumPower)("lbItemNumHunYu", lbItemNumHunYu);
  f("lbItemNumSkill", lbItemNumSkill)("lbItemNumTalent", lbItemNumTalent)("lbHardMode", lbHardMode);
  f("spHardMode", spHardMode)("iPanel", iPanel);
}

// What the screen manager does for everybody: dialogs, tips, help and the way to the shops.
#include "content/ResourceManager.h"
#include "data/DataManager.h"
#include "data/KnownIds.h"
#include "data/Language.h"
#include "data/rows/Icons.h"
#include "engine/ui/Widgets.h"
#include "features/chapters/modes/HardModeTips.h"
#include "features/draws/ExchangeDrawTicket.h"
#include "features/friends/NoticeMessageScreen.h"
#include "features/shop/CommonBuyItem.h"
#include "features/shop/ExchangeShopScreen.h"
#include "features/shop/pay/PayShopScreen.h"
#include "lang/Statics.h"
#include "net/NetDataMgr.h"
#include "net/send/Shop.h"
#include "ui/SmallWords.h"
#include "ui/dialogs/PopDialogScreen.h"
#include "ui/tips/SystemHelperDialog.h"
#include "ui/tips/ToolTips.h"

using Texts = std::vector<std::string>;

namespace {

// Calls the dialogs if they are there. While they load, questions wait for them and all else is dropped.
template <class Call>
void ToDialogs(Call call) {
  if (auto dialogs = GameUIRoots::Get<PopDialogScreen>()) call(*dialogs);
}

}  // namespace

// --- dialogs ---

void sPopDialog::Ask(sPopDialog dialog) {
  if (!GameUIRoots::Instance) return;
  dialog.isPatient = true;
  // Queued before the dialogs are asked for: if they are there, ShowNext can take it at once,
  // otherwise it stays in the queue.
  Queue().push_back(std::move(dialog));
  ToDialogs([](PopDialogScreen& dialogs) { dialogs.ShowNext(); });
}

void GameUIRoots::ShowDialogEx(const std::string& strTitle, const std::string& strInfo, PopDlgStyle createStyle,
                               Action<> callBackYes, Action<> callBackNo, const Texts& captions) {
  sPopDialog::Ask({strTitle, strInfo, createStyle, callBackYes, callBackNo, captions});
}

// Goes past the queue straight to the dialogs, so unlike ShowDialogEx the call is lost while they
// aren't loaded.
void GameUIRoots::ShowDialogExImpl(const std::string& strTitle, const std::string& strInfo, PopDlgStyle createStyle,
                                   Action<> callBackYes, Action<> callBackNo, const Texts& captions) {
  ToDialogs([&](PopDialogScreen& dialogs) {
    dialogs.ShowDialogExImpl({strTitle, strInfo, createStyle, callBackYes, callBackNo, captions});
  });
}

void GameUIRoots::ShowDialogExWithLanguage(const std::string& strTitle, const std::string& strInfo,
                                           PopDlgStyle createStyle, Action<> callBackYes, Action<> callBackNo,
                                           const Texts& captions) {
  // Title and info are keys of texts here, but the captions are passed on as they are.
  ShowDialogEx(GetUIText(strTitle), GetUIText(strInfo), createStyle, std::move(callBackYes), std::move(callBackNo),
               captions);
}

void GameUIRoots::ShowDefDialog(const std::string& strInfo, Action<> callBackYes) {
  ShowDialogEx("", strInfo, PopDlgStyle::PS_YES, std::move(callBackYes));
}
// The style is ignored: what appears is the dialog of ShowDefDialog with PS_YES and no action.
void GameUIRoots::ShowDefDialogNoMask(const std::string& strInfo, PopDlgStyle) { ShowDefDialog(strInfo); }

void GameUIRoots::CloseCurrentDialog() {
  ToDialogs([](PopDialogScreen& dialogs) { dialogs.CloseCurrentDialog(); });
}
void GameUIRoots::ResetPopDiaglog() {
  ToDialogs([](PopDialogScreen& dialogs) { dialogs.Reset(); });
}
void GameUIRoots::SetPopDiaglogDepth(int32 dep, int32 so) {
  ToDialogs([&](PopDialogScreen& dialogs) { dialogs.SetDiaglogDepth(dep, so); });
}
void GameUIRoots::RetrunDiaglogDepth() {
  ToDialogs([](PopDialogScreen& dialogs) { dialogs.RetrunDiaglogDepth(); });
}
int32 GameUIRoots::GetPopDiagQueueCount() {
  auto dialogs = Get<PopDialogScreen>();
  // The question being asked counts as one more: two in the queue and one open give 3.
  return static_cast<int32>(sPopDialog::Queue().size()) + (dialogs && dialogs->IsAsking());
}
// Drops only the questions that still wait; neither their actions are called nor is an open dialog
// closed.
void GameUIRoots::ClearQueuePopDiag() { sPopDialog::Queue().clear(); }

void GameUIRoots::InitLanguage() {
  ToDialogs([](PopDialogScreen& dialogs) { dialogs.RefreshLanguage(); });
}

// --- short messages ---

void GameUIRoots::ShowTipEx(const std::string& strPopTip) {
  ToDialogs([&](PopDialogScreen& dialogs) { dialogs.ShowTipEx(strPopTip); });
}
void GameUIRoots::ShowTip(const std::string& tipInfo, Handle<SceneObject> tf, bool toLeft) {
  ToDialogs([&](PopDialogScreen& dialogs) { dialogs.ShowTip(tipInfo, tf, toLeft); });
}
void GameUIRoots::ShowFlowText(const std::string& content, float duration) {
  ToDialogs([&](PopDialogScreen& dialogs) { dialogs.ShowFlowText({content, duration}); });
}
void GameUIRoots::ShowFuncUnlockPopTip(Ptr<Data::FunctionOpen> data, Action<> closeCallback) {
  ToDialogs([&](PopDialogScreen& dialogs) { dialogs.ShowFuncUnlockTip(data, closeCallback); });
}
void GameUIRoots::ShowResponsePopupTips(const std::string& msg, Action<const Args&> acceptCallback,
                                        Action<const Args&> refuseCallback, Action<const Args&> timeoutCallback,
                                        float stayTime, const Args& data) {
  const NoticeMessageScreen::NoticeMsg asked{msg, acceptCallback, refuseCallback, timeoutCallback, stayTime, data};
  // If Renew takes care of the message, nothing is added to the queue and nobody is pushed out.
  if (NoticeMessageScreen::Renew(asked)) return;
  constexpr size_t kMostWaiting = 3;  // each takes half a minute
  auto& waiting = NoticeMessageScreen::msgQue();
  waiting.push_back(asked);
  if (waiting.size() > kMostWaiting) {
    // With three waiting, a fourth pushes out the oldest, which is answered through its
    // timeoutCallback with its own data. It is copied before pop_front destroys it and removed
    // before the call, so the callback finds the queue already shortened.
    const auto oldest = waiting.front();
    waiting.pop_front();
    oldest.timeoutCallback(oldest.data);
  }
  ShowResponsePopupTips();
}
void GameUIRoots::ShowResponsePopupTips() {
  // Can be called at any time: while a message is waiting for its answer, or with nothing queued,
  // it does nothing. Otherwise the queue is left to the screen, which is opened first if it isn't
  // there.
  if (NoticeMessageScreen::IsWaiting || NoticeMessageScreen::msgQue().empty()) return;
  if (auto invitations = Get<NoticeMessageScreen>())
    invitations->ShowInviteMessage();
  else
    Open<NoticeMessageScreen>();
}

// --- help and tool tips: made at the first use, then kept ---

namespace {

// There is one of these for each widget type, so the help and the item tips can load side by side,
// while a second request for the same type is dropped during its load.
template <class T>
struct Kept {
  Handle<T> widget;
  bool isLoading = false;  // what is asked meanwhile is dropped
};

// Runs use at once on a kept widget; otherwise it loads the prefab, hangs a copy under
// itemTipsRoot and runs use on that. As this may happen long after the call, use has to hold
// copies of what it needs and no references to locals of the caller.
template <class T>
void With(const char* path, Action<Handle<T>> use) {
  auto& kept = Global<Kept<T>>();
  if (kept.isLoading) return;
  if (kept.widget) return use(kept.widget);
  // Set before the request, because loaded clears it: set afterwards, it would stay true if the
  // asset were delivered within the call, and later requests would all be dropped.
  kept.isLoading = true;
  auto loaded = [use](Shared<ResLoadParams>, Handle<Object> asset) {
    auto& kept = Global<Kept<T>>();
    kept.isLoading = false;
    auto widget = AddChild(GameUIRoots::Instance->itemTipsRoot, asset.As<SceneObject>());
    // If the prefab has no T, the handle stays empty and the new object is destroyed again. As
    // isLoading is false by then, the next request loads once more.
    kept.widget = widget->template Get<T>();
    if (kept.widget)
      use(kept.widget);
    else
      Destroy(widget);
  };
  ResourceManager::Instance()->LoadResource(path, ResLoadDelegate(loaded));
}

constexpr const char* helperDialogPath = "Prefab/UI/$CommonPrefab/$SystemHelp/SystemHelp.prefab";
constexpr const char* hardModTipsPath = "Prefab/UI/$CommonPrefab/$HardModeTips/HardModeTips.prefab";
constexpr const char* itemTipsPath = "Prefab/UI/$CommonPrefab/UIItemToolTips.prefab";
constexpr const char* equipTipsPath = "Prefab/UI/$CommonPrefab/UIEquipToolTips.prefab";

struct HelpClose {
  Action<> callback;
};

}  // namespace

void GameUIRoots::ShowHelperDialog(const std::string& text, Action<> callBack, Action<> loadSuccess) {
  Global<HelpClose>().callback = std::move(callBack);  // of the latest call, even while it loads
  With<SystemHelperDialog>(helperDialogPath, [=](Handle<SystemHelperDialog> dialog) {
    // The callback is looked up when the dialog closes and not captured. So when a second call
    // comes during loading, its text is dropped with the request, but its callback is the one that
    // runs.
    dialog->onClose = [] { Global<HelpClose>().callback(); };
    dialog->Show(text, 0);
    // Runs after Show, with the widget already kept, so AddPage works from here on.
    loadSuccess();
  });
}

void GameUIRoots::AddPage(const std::string& text, const std::string& picName) {
  // Without a loaded dialog the page is dropped, not remembered; callers add pages from
  // loadSuccess on.
  if (auto dialog = Global<Kept<SystemHelperDialog>>().widget) dialog->AddNewPage(text, picName);
}

void GameUIRoots::ShowCurHardMode() {
  With<HardModeTips>(hardModTipsPath, [](Handle<HardModeTips> tips) { tips->ShowHardMode(Store()->DifficultyMode()); });
}

void GameUIRoots::ShowItemTips(int32 itemId, Handle<SceneObject> trans) {
  auto row = DataManager::Instance()->GetItemInfo(itemId);
  // An unknown item, or one whose icon lacks an atlas or a sprite name, shows no tip at all.
  if (!row) return;
  const AtlasSprite icon = IconRes(*row);
  if (icon.atlas.empty() || icon.sprite.empty()) return;
  // The tip needs the atlas, so it comes only when that has loaded. This short form shows no
  // output and has no action for entering a level.
  auto show = [=](Handle<Atlas> atlas) { ShowItemTips(atlas, icon.sprite, itemId, trans, false, nullptr); };
  ResourceManager::Instance()->LoadIcon("Prefab/Atlas/$Icon/" + icon.atlas + ".prefab", Action<Handle<Atlas>>(show));
}

void GameUIRoots::ShowItemTips(Handle<Atlas> atlas, const std::string& spName, int32 dataId, Handle<SceneObject> trans,
                               bool showOutput, Action<> enterLevelCallback) {
  With<UIItemToolTips>(itemTipsPath, [=](Handle<UIItemToolTips> tips) {
    tips->ShowToolTips(atlas, spName, dataId, trans, showOutput, enterLevelCallback);
  });
}

void GameUIRoots::ShowEquipTips(Handle<Atlas> atlas, const std::string& spName, int32 dataId, Handle<SceneObject> trans,
                                Shared<RoleBagItemVo> equipVo) {
  With<UIEquipTooltips>(
      equipTipsPath, [=](Handle<UIEquipTooltips> tips) { tips->ShowToolTips(atlas, spName, dataId, trans, equipVo); });
}

void GameUIRoots::CloseItemTips() {
  // Reaches only a tip that has been loaded; one still loading appears all the same. Equipment
  // tips are another type and aren't closed here.
  if (auto tips = Global<Kept<UIItemToolTips>>().widget) tips->OnClose();
}

// --- shops ---

namespace {

// What makes room for the pay shop, and comes back when it closes.
struct ShopVisit {
  // The screen from which the shop was asked for; hideObjs holds what else must go. Both are noted
  // before the shop exists and read in EnterPayShop.
  Handle<SceneObject> hideBase;
  std::vector<Handle<SceneObject>> hideObjs;
};

void EnterPayShop() {
  auto shop = GameUIRoots::Get<PayShopScreen>();
  if (!shop) return;
  auto& visit = Global<ShopVisit>();
  // The list is put in order for the shop: first the screen behind, then what was noted with
  // AddShopHideObj, last the exchange shop if it is open.
  visit.hideObjs.insert(visit.hideObjs.begin(), visit.hideBase);
  // It lies as high as the shop, and its lists higher than that one's ground.
  if (auto exchange = GameUIRoots::Get<ExchangeShopScreen>()) visit.hideObjs.push_back(exchange->mPanelRoot);
  // The exchange empties the stored list before the loop, so the next visit doesn't hide these
  // objects again, and additions made meanwhile don't disturb the iteration. The old list lives as
  // a temporary until the loop ends.
  for (auto& hidden : std::exchange(visit.hideObjs, {})) shop->InitBackScreen(hidden);
}

void GoTOHunYuPanel() {
  // Runs on the answer to the shop request; without Kyv2ShopInfo in the store the shop isn't
  // opened, and the noted objects stay visible.
  if (Store()->Kyv2ShopInfo) GameUIRoots::Open<PayShopScreen>({.post = On<&EnterPayShop>()});
}

}  // namespace

void GameUIRoots::OpenChangeCurrency(int32 id, Handle<SceneObject> backScreen) {
  // Ids listed here lead to a page of the pay shop: kGold to page 5, kHunYu to page 1. For others
  // Find gives null, and the exchange dialog takes the id together with the objects to hide.
  static const Map<int32, int32> payShopPages{{kGold, 5}, {kHunYu, 1}};
  auto* page = payShopPages.Find(id);
  if (!page) {
    auto dialog = Instance->CommonBuyItem;
    dialog->InitExchangeItem(id);
    dialog->AddShopHideObj(backScreen);
    return dialog->AddShopHideObj(Global<ShopVisit>().hideObjs);
  }
  // Set before the check, so the page is right both for a shop that opens later and for one
  // already there. The latter only changes its page: no request is sent and nothing more is
  // hidden.
  PayShopScreen::defaultIndex = *page;
  if (auto shop = Get<PayShopScreen>()) return shop->SelectMainPage(*page);
  // Must be noted before the request goes out, since EnterPayShop reads it after the answer.
  Global<ShopVisit>().hideBase = backScreen;
  CClientSendMessage::SendGetSaleShopInfoReq(On<&GoTOHunYuPanel>());
}

void GameUIRoots::OpenExchangeHunShi(int32 id, int32 needNum, Action<> callBackYes) {
  if (Instance->exchangeDrawTicket) Instance->exchangeDrawTicket->InitQuickChange(id, needNum, std::move(callBackYes));
}

void GameUIRoots::AddShopHideObj(const std::vector<Handle<SceneObject>>& objects) {
  // Replaces the whole list, while the form with a single object adds to it.
  Global<ShopVisit>().hideObjs = objects;
}
void GameUIRoots::AddShopHideObj(Handle<SceneObject> object) { Global<ShopVisit>().hideObjs.push_back(object); }

// --- frames of items ---

void GameUIRoots::SetItemQuality(Handle<SpriteAnimation> spriteAnim, int32 quality, bool _active) {
  auto& frames = Instance->spriteAnims;
  // Index 0 never serves as a frame: with 6 entries in spriteAnims, qualities 1 to 5 have one. For
  // 6 or -1 a null source is passed on, which removes the old frame and still tints the icon.
  const bool hasFrame = quality > 0 && quality < static_cast<int32>(frames.size());
  // Quality 0 only removes what lies on the icon; its colour stays, and _active has no effect.
  if (quality == 0)
    TransformExtension::DestroyAllChild(spriteAnim->GetSprite()->object);
  else
    SetItemQuality(spriteAnim, hasFrame ? frames[static_cast<size_t>(quality)] : nullptr, _active);
}

// A copy of the running frame lies on the icon, as large as it is.
void GameUIRoots::SetItemQuality(Handle<SpriteAnimation> target, Handle<SpriteAnimation> source, bool _active) {
  const Color tint = _active ? Color::white : Color::black;
  auto icon = target->GetSprite();
  icon->color = tint;
  // The frame of an earlier call is a child of the icon, so without this frames would pile up when
  // an icon is used again. Anything else below the icon goes as well.
  TransformExtension::DestroyAllChild(icon->object);
  if (!source) return;
  auto frame = AddChild(icon->object, source->GetSprite());
  frame->object->localRotation = icon->object->localRotation;
  // The frame itself is among these parts. On an icon of depth 10 it gets 10 and the parts below
  // it 11, so they are drawn over it; all take the icon's size and tint.
  for (auto& part : frame->object->GetAllBelow<Sprite>(true)) {
    part->depth = icon->depth + (part == frame ? 0 : 1);
    part->SetSize(icon->Width(), icon->Height());
    part->color = tint;
  }
}

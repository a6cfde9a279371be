// What the screen manager does for everybody: dialogs, tips, help and the way to the shops.
#include "data/DataManager.h"
#include "ui/GameUIRoots.h"

using Texts = std::vector<std::string>;

void GameUIRoots::ShowDialogEx(const std::string&, const std::string&, PopDlgStyle, Action<>, Action<>, const Texts&) {
  NOT_SHOWN;
}
void GameUIRoots::ShowDialogExImpl(const std::string&, const std::string&, PopDlgStyle, Action<>, Action<>,
                                   const Texts&) {
  NOT_SHOWN;
}

void GameUIRoots::ShowDialogExWithLanguage(const std::string& strTitle, const std::string& strInfo,
                                           PopDlgStyle createStyle, Action<> callBackYes, Action<> callBackNo,
                                           const Texts& captions) {
  ShowDialogEx(DataManager::GetLanguageText(strTitle), DataManager::GetLanguageText(strInfo), createStyle,
               std::move(callBackYes), std::move(callBackNo), captions);
}

void GameUIRoots::ShowDefDialog(const std::string& strInfo, Action<> callBackYes) {
  ShowDialogEx("", strInfo, PopDlgStyle::PS_YES, std::move(callBackYes));
}
void GameUIRoots::ShowDefDialogNoMask(const std::string& strInfo, PopDlgStyle) {
  ShowDialogEx("", strInfo, PopDlgStyle::PS_YES, nullptr);
}
void GameUIRoots::CloseCurrentDialog() { NOT_SHOWN; }
void GameUIRoots::ResetPopDiaglog() { NOT_SHOWN; }
void GameUIRoots::SetPopDiaglogDepth(int32, int32) { NOT_SHOWN; }
void GameUIRoots::RetrunDiaglogDepth() { NOT_SHOWN; }
int32 GameUIRoots::GetPopDiagQueueCount() { NOT_BUILT; }
void GameUIRoots::ClearQueuePopDiag() { NOT_SHOWN; }

void GameUIRoots::ShowTipEx(const std::string&) { NOT_SHOWN; }
void GameUIRoots::ShowTip(const std::string&, Handle<SceneObject>, bool) { NOT_SHOWN; }
void GameUIRoots::ShowFlowText(const std::string&, float) { NOT_SHOWN; }
void GameUIRoots::ShowFuncUnlockPopTip(Ptr<Data::FunctionOpen>, Action<>) { NOT_SHOWN; }
void GameUIRoots::ShowResponsePopupTips(const std::string&, Action<const Args&>, Action<const Args&>,
                                        Action<const Args&>, float, const Args&) {
  NOT_SHOWN;
}
void GameUIRoots::ShowResponsePopupTips() { NOT_SHOWN; }

void GameUIRoots::ShowHelperDialog(const std::string&, Action<>, Action<>) { NOT_SHOWN; }
void GameUIRoots::AddPage(const std::string&, const std::string&) { NOT_SHOWN; }
void GameUIRoots::ShowCurHardMode() { NOT_SHOWN; }
void GameUIRoots::ShowItemTips(int32, Handle<SceneObject>) { NOT_SHOWN; }
void GameUIRoots::ShowItemTips(Handle<Atlas>, const std::string&, int32, Handle<SceneObject>, bool, Action<>) {
  NOT_SHOWN;
}
void GameUIRoots::ShowEquipTips(Handle<Atlas>, const std::string&, int32, Handle<SceneObject>, Shared<RoleBagItemVo>) {
  NOT_SHOWN;
}
void GameUIRoots::CloseItemTips() { NOT_SHOWN; }

void GameUIRoots::OpenChangeCurrency(int32, Handle<SceneObject>) { NOT_SHOWN; }
void GameUIRoots::OpenExchangeHunShi(int32, int32, Action<>) { NOT_SHOWN; }
void GameUIRoots::AddShopHideObj(const std::vector<Handle<SceneObject>>&) { NOT_SHOWN; }
void GameUIRoots::AddShopHideObj(Handle<SceneObject>) { NOT_SHOWN; }

void GameUIRoots::SetItemQuality(Handle<SpriteAnimation>, int32, bool) { NOT_SHOWN; }
void GameUIRoots::SetItemQuality(Handle<SpriteAnimation>, Handle<SpriteAnimation>, bool) { NOT_SHOWN; }

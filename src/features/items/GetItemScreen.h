#pragma once
#include <functional>

#include "features/items/ItemShowVo.h"
#include "ui/Screen.h"

class GetItemControl;
class ItemShowCompent;

// What the player has just got:
//
//   GetItemScreen::ShowGetItems({{1001, 50}}, "uiAchObtainTips");
//
// or, with more to do, Open<GetItemScreen>({.post = ...}) and there AddItem, StartAction, InitTitle.
class GetItemScreen final : public Screen<GetItemControl> {
 public:
  using Icons = std::vector<Handle<ItemShowCompent>>;
  static void ShowGetItems(const Map<int32, int32>& itmes, const std::string& title = "");
  // As soon as it is there. While it shows something, more comes to it.
  static void Fill(std::function<void(GetItemScreen&)> fill);

  Icons AddItem(const Map<int32, int32>& items);  // in place of what is there
  Icons AddItem(const std::vector<ItemShowVo>& items);
  void AddItem(int32 id, int32 cnt);  // one more, which StartAction reveals; no details
  void StartAction();
  void InitTitle(const std::string& title);                                              // a key or a text
  void SetOnCloseCallback(Action<> callback) { OnCloseCallback = std::move(callback); }  // after it has loaded

  void OnLoadSuccess() override;
  void InitLanguage() override;
  void FitScreen() override;

 private:
  Icons AddIcons(const std::vector<ItemShowVo>& items);
  Routine Reveal();
  void OnClickClose();
  std::vector<Handle<SceneObject>> itemList;  // still hidden
  Action<> OnCloseCallback;
};

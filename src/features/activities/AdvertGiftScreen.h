#pragma once
#include <vector>

#include "Forward.h"
#include "lang/Statics.h"
#include "ui/Screen.h"
#include "ui/widgets/Cells.h"

class AdvertGiftInfoItem;
class AdvertGiftScreenControl;
class PackagePopInfoItem;
enum class UIMsg : int32;
struct PushGiftInfo;

// Offers that last only for a while.
class AdvertGiftScreen final : public Screen<AdvertGiftScreenControl> {
 public:
  enum class Offer {
    PushedGifts,
    LatestGift,
    FirstDraws,        // a package with tickets
    GuidedFirstDraws,  // the same as a present of the tutorial
    Packages           // of the chapters, and that of the first draws
  };
  static void Show(Offer offer);

  // An offer that waits for the player to finish what he does. It runs once.
  static Action<>& advertGiftCallback() { return Global<Pending>().callback; }
  static void RunPending() { std::exchange(advertGiftCallback(), nullptr)(); }

  void UpdateGiftBuyRes(Shared<Proto::CS::ResAdvertGiftBuy> reply);
  void OnLoadSuccess() override;
  void Update() override;
  void OnClose() override;

 private:
  struct Pending {
    Action<> callback;
  };
  static inline Offer offer_{};

  // ---- Pushed gifts, one on each page
  void ShowGifts(const std::vector<Shared<PushGiftInfo>>& gifts);
  void GoToPage(int32 page);
  Routine Slide(int32 page);
  void UpdatePages();
  void StartCountDown();
  Routine CountDown();
  void RemoveBought(int32 gift);

  // ---- Packages of chapters, that of the draws before them
  void ShowPackages();
  void GoToPackage(int32 place);
  void OnChosen(Handle<SceneObject> entry);
  void OnCentered();
  void ReportShown();
  void OnPackageBuy(const Message<UIMsg>& message);

  std::vector<Handle<AdvertGiftInfoItem>> itemList;
  std::vector<Handle<SceneObject>> pageItemList;
  Handle<RoutineRun> timeCounterCoro;
  Handle<AdvertGiftInfoItem> itemZUDE;
  Cells<PackagePopInfoItem> packageItemList;
  int32 currentIndex = 0, maxCount = 0;
  bool isAbleClick = true;
};

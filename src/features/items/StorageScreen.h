/*
 * Declares a screen that holds the role's items grouped into classes, each a set of kinds with a
 * name, and shows the grid of one class by its index. The items can be sorted in several ways and
 * used, and a panel within the screen compounds soul cores.
 */
#pragma once
#include <vector>

#include "Forward.h"
#include "ui/Screen.h"

// Only named here, because the class holds them through Handle and Shared or as a template
// argument; code that touches their members must include their headers.
class AnnouncementPage;
class SoulCoreBagInfo;
class StorageItem;
class StorageScreenControl;
struct RoleBagItemVo;

// What the role owns besides equipment, by kinds.
class StorageScreen final : public Screen<StorageScreenControl> {
 public:
  void OnLoadSuccess() override;
  void OnClose() override;

 private:
  struct ItemClass {
    int32 id = 0;
    std::vector<int32> kinds;  // of the table of items
    std::string name;
    std::vector<Shared<RoleBagItemVo>> items;
  };
  enum class Sorting { Score, Quality, Count, End };

  void BindButtons();
  void LoadAllClassesAndItems();
  void ShowItemMenu();
  void ShowItemGrid(size_t classIndex);
  void SortItems();
  void RefreshItems();
  void RefreshCurrency();
  void OnClickSort();
  void ShowItemsAnew();
  void SelectItem(size_t index);
  void HandleSoulCoreGridSelect(const Boxed& core);
  void OnClickUse();
  static void JumpToPanel(int32 jumpID);  // to the screen that the item belongs to

  void OpenCompoundPanel(Ptr<Data::CompoundSoulcore> recipe);
  void UpdateCompoundInfo(int32 count);
  void OnClickBtnCompound();
  void OnClickBtnCancelCompound();

  std::vector<ItemClass> itemClassList;
  std::vector<Handle<AnnouncementPage>> menuPageList;
  std::vector<Handle<StorageItem>> dropItemList;
  size_t selectedPage = 0;
  Handle<StorageItem> selectedItem;
  Handle<SoulCoreBagInfo> soulcoreInfo_;
  // A new screen starts at the class with index 0, sorted by score, with a compound count of 1.
  Sorting sortMode = Sorting::Score;
  Ptr<Data::CompoundSoulcore> currentCompoundInfo;  // none: the panel is closed
  int32 compoundCount_ = 1;
};

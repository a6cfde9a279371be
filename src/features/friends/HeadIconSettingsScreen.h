#pragma once
#include <array>
#include <optional>
#include <string>
#include <vector>

#include "ui/Screen.h"

class CaptionTween;
class HeadIconSettingsScreenControl;
class Label;
class Sprite;

enum class HeadIconKind : int32 { Headshot, Headframe, Title };

// A headshot, a frame or a title, as the player has it.
struct HeadIconEntry {
  HeadIconKind kind{};
  int32 id = 0;
  std::string name, des, getDes;  // keys; the last one tells where it comes from
  bool isLocked = false;
  bool isDefault = false;
  struct Owned {
    int64 since = 0;       // s
    int32 activeTime = 0;  // s; -1: no end
  };
  std::optional<Owned> owned;

  std::string GetValidityTimeStr() const;
  bool IsWorn() const;
  bool CanChange() const;
};

class HeadIconItem final : public Component {
 public:
  Handle<SceneObject> btnSelect, goSelect, goLock, goRedPoint;
  Handle<Sprite> spIcon, spHeadshot;  // the second inside of a frame
  Handle<Label> lbTitle;

  void Init(const HeadIconEntry& entry, Action<Handle<HeadIconItem>> onClick);
  void SetSelectState(bool isSelected);
  void ShowHeadshot(int32 id);  // inside of the frame
  const HeadIconEntry& Entry() const { return entry_; }
  void Fields(FieldList& f) override;

 private:
  void OnClickSelect();
  void RemoveRedPoint();
  HeadIconEntry entry_;
  Action<Handle<HeadIconItem>> clickCallback_;
  bool isSelected_ = false;
};

// All headshots, frames and titles: what the player owns, what he wears, and where the others come from.
class HeadIconSettingsScreen final : public Screen<HeadIconSettingsScreenControl> {
 public:
  void OnLoadSuccess() override;

 private:
  void Fill(HeadIconKind kind);
  void Unlock();
  void ShowKind(HeadIconKind kind);
  void Select(Handle<HeadIconItem> item);
  void ShowPreview(const HeadIconEntry& entry);
  void RefreshDetailPanel();
  void OnClickWaerRequest();
  void OnWorn(const char* tip);
  void HandleUpdateRedPoint();
  Handle<HeadIconItem>& Selected() { return selected_[static_cast<size_t>(kind_)]; }

  HeadIconKind kind_ = HeadIconKind::Headshot;
  std::array<Handle<HeadIconItem>, 3> selected_;
  std::array<std::vector<Handle<HeadIconItem>>, 3> items_;
  double turnedAt_ = -1;  // when "Wear" became "Take off", or back
};

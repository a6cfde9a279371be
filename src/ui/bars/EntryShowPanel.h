#pragma once
#include <string>

#include "Forward.h"
#include "engine/scene/SceneObject.h"

class Button;
class Grid;
class Label;
class OnPenetrateEventComponet;
class Sprite;

// The icon of a special rule of a team battle's boss, or of what players are given against it.
class EntryInfoShowItem final : public Component {
 public:
  Handle<Sprite> entryIcon, entryIconBg;
  Handle<Label> entryName;
  Handle<Button> entryButton;
  Handle<SceneObject> selectBg;
  void Fields(FieldList& f) override;

  int32 ID() const { return entryId; }
  void InitEntryInfo(int32 id, Action<Handle<EntryInfoShowItem>> callback, bool isBoss);
  void SetSelect(bool isActive);

 private:
  void OnClickEntry() { clickEntryCallback(this); }
  int32 entryId = 0;
  Action<Handle<EntryInfoShowItem>> clickEntryCallback;
};

// All of them in a row, and what they mean.
class EntryShowPanel final : public Component {
 public:
  Handle<SceneObject> entryItemTemplate, entryPanel, entryDescRoot;
  Handle<Grid> entryGrid, entryGrid2;  // the second: of the players, outside of fights
  Handle<Sprite> entryIcon;
  Handle<Label> entryName, entryDesc;
  Handle<OnPenetrateEventComponet> btnCloseMask;
  void Awake() override;
  void Update() override;
  void OnDestroy() override;
  void Fields(FieldList& f) override;

  // Dynamic: the explanation stands beside the icon.
  void ShowTeamBattleEntryInfo(int32 levelId, int32 nestType, bool isDynamic);
  void ShowTeamBattleEntryInfoInRoom(int32 levelId, int32 nestType);

 private:
  using Clicked = Action<Handle<EntryInfoShowItem>>;
  void Add(Handle<Grid> grid, const std::string& tags, const Clicked& clicked, bool isBoss);
  void OnClickDynamicShowEntryDesc(Handle<EntryInfoShowItem> item) { Explain(item, true); }
  void OnCliclStaticShowEntryDesc(Handle<EntryInfoShowItem> item) { Explain(item, false); }
  void OnClickCloseEntryPanel();
  void Explain(Handle<EntryInfoShowItem> item, bool isDynamic);

  Handle<EntryInfoShowItem> selectItem;
  bool isShow = false;
  double closedAt = 0;
};

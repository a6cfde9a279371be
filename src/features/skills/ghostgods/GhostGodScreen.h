#pragma once
#include <string>

#include "Forward.h"
#include "ui/Screen.h"

class GhostGodBook;
class GhostGodCard;
class GhostGodInformation;
class GhostGodScreenControl;
class Sprite;

// The spirits that follow a role: a book of cards, and a page about each with a disk to choose by.
class GhostGodScreen final : public Screen<GhostGodScreenControl> {
 public:
  enum class GhostGodOptType : int32 { GhostGodOpt_Pos, GhostGodOpt_LevelUp };
  GhostGodOptType LastOpt = GhostGodOptType::GhostGodOpt_Pos;        // what the player has asked for last
  static inline Shared<Proto::Com::GhoestGodBaseInfo> sCurOptGhost;  // and for whom; the store keeps it up to date

  void OnLoadSuccess() override;
  void InitLanguage() override;
  void OnClose() override;

  void ShowBookPage();
  void ShowInBook(int32 id);  // in front, where it can be taken along
  void ShowInfoPage(bool show);
  void HandleGhostGodHaveClickAction(Shared<Proto::Com::GhoestGodBaseInfo> info);
  void HandleGhostGodNoHaveClickAction(Ptr<Data::GhostGodBase> info);  // the role lacks it
  void SlectCardInBook(Handle<GhostGodCard> card);
  void UpdateCurOptRes();  // the server has changed something

  // "atlas,sprite" out of a folder.
  static constexpr const char* ghostGodAtlasPath = "Prefab/Atlas/$Icon/";
  static void SetGhostSpriteWithColor(Handle<Sprite> sprite, const std::string& resPath, const std::string& atlasPath,
                                      Color color, Action<> callback = nullptr);

  // What the element of a ghost god brings.
  struct Element {
    int32 attack = 0, resistance = 0;
    Proto::CS::EquipWashType attackType{}, resistanceType{};
  };
  static Element ElementOf(int32 property, const Data::GhostGodGradeAttr& row);
  static const Data::GhostGodGradeAttr& FullyGrown(const Data::GhostGodBase& ghost);  // its bars are full then

 private:
  void FollowStore();
  void HideParentWndBgWidgets();
  Handle<GhostGodBook> mBookPanel;
  Handle<GhostGodInformation> mInfoPanel;
};

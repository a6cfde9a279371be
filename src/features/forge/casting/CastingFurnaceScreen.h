#pragma once
#include <vector>

#include "Forward.h"
#include "core/UIMsg.h"
#include "ui/Screen.h"

class CastingFurnaceControl;
class CastingFurnaceItem;
class Grid;
struct RoleBagItemVo;
enum class ForgeType : int32;
enum class FunctionType : int32;
namespace DataMgr {
struct DropItem;
}

// The forge. On the left it has tabs for what can be done, then the bag with what it can be done to.
class CastingFurnaceScreen final : public Screen<CastingFurnaceControl> {
 public:
  static inline int32 targetPage = 0;                    // the tab to open with, from 1; 0: any
  static bool CheckFunctionOpen(FunctionType function);  // or the player is told why not
  // The button of a cell, for the tutorial: 0 a piece, 1 a drawing, 2 a piece to swallow.
  static Handle<SceneObject> GetEquipByDataId(int32 dataId, int32 itemType);

  void OnClickBtnEvolutionCasting(Handle<SceneObject> go);  // without a tab
  void evoSuccessBack(Shared<Proto::CS::CastingRes> reply);
  void LegendCastingSuccessBack(int32 bagitem_id);
  void MasterCastingSuccessBack(Shared<Proto::CS::CastingRes> reply);
  void OnNoAnswer();  // to one of these

  void OnLoadSuccess() override;
  void OnClose() override;

 private:
  using Piece = Shared<RoleBagItemVo>;
  using Costs = std::vector<DataMgr::DropItem>;

  // The frame
  void ShowCastingLeftList();
  void MsgUpdateRedPoint();
  void SwitchTo(ForgeType type, Handle<SceneObject> clicked);
  void OpenFirstTab();
  std::vector<Piece> Candidates() const;
  void UpdateBag(bool withoutFilter = false);
  void FillCell(Handle<CastingFurnaceItem> cell, const Piece& piece);
  void OnClickCell(Handle<CastingFurnaceItem> cell);
  void ShowCosts(Handle<Grid> grid, const Costs& costs, Handle<SceneObject> button);
  bool PaysOrAdvises(const Costs& costs);  // or the player is sent where the first missing thing comes from

  // A piece before and after
  Piece TargetOf(const Piece& piece) const;  // none: it can't
  Costs CostsOf(const Piece& piece) const;
  void ShowjhEquipInfoPanel(const Piece& piece);
  void OnClickEvolutionCastingBack();
  void OnClickExLvEvolutionConfirm();
  void OnMsg_ExLvEvolutionRes(const Message<UIMsg>& message);
  void ShowSuccess(const Piece& piece);
  Routine ShowSuccessjhEquipInfo(Piece piece);
  void EndSuccess();

  // Out of a drawing
  void ShowLegendForgePanel(const Piece& drawing);
  void LegendCastingBtn();
  Routine ShowForged();
  void LegendCastingPanelClose();
  void CloseTipClick();

  // A master swallows others
  void ShowMasterForgePanel(const Piece& piece);
  void UpdateMasterLeftBag(bool withoutFilter = false);
  void FillMasterCell(Handle<CastingFurnaceItem> cell, const Piece& piece);
  void MasterForgeLeftBag(Handle<CastingFurnaceItem> cell);
  void MasterForgeRightBag(Handle<CastingFurnaceItem> cell);
  void MasterRightFillUpdata();
  int32 NeededToMaster() const;
  bool IsChosen(const Piece& piece) const;
  void OnClickAddFill();
  void OnClickQualitySort();
  void OnClickPosAndNeg();
  void MasterCastingSwallow();
  Routine ShowEquipMoveEffect();
  void SendSwallow();
  void StopSwallowing();
  void MasterClickClose();
  void ShowEquipInfo(Handle<CastingFurnaceItem> cell);
  void CloseEquipInfo();
  void SetEquipBagInfoActivity(bool activity);
  void ClosePerfect();

  ForgeType type_{};
  Piece selected_;                // in the bag, by its record there
  Piece target_;                  // of the master forge
  std::vector<Piece> materials_;  // in the order of their choice
  Handle<RoutineRun> swallowing_;
  std::vector<Handle<SceneObject>> flashes_;  // around the target, one for each that has landed
  Handle<RoutineRun> success_;                // is being shown
  bool isReversed_ = false;
  static inline bool sortsByQuality_ = true;
};

#pragma once
#include "Forward.h"
#include "features/items/DetailControl.h"

struct RoleBagItemVo;

enum class EquipBagInfoPanelType : int32 {
  BagPanel,
  MasterPanel,
  Evolution,
  EvolutionNew,
  RoleInfo,
  EquipAchievePerfect,
  EquipDrawingPanel,
  ExLvEvolutionNew
};

class EquipInfoControl final : public DetailControl {
 public:
  Handle<Grid> equipHandleBtnGrid;  // what can be done with the piece
  Handle<SceneObject> spIsEquip;    // it is worn
  void Fields(FieldList& f) override {
    DetailControl::Fields(f);
    f("equipHandleBtnGrid", equipHandleBtnGrid)("spIsEquip", spIsEquip);
  }
};

// Everything about a piece of equipment.
class EquipBagInfo final : public Component {
 public:
  Handle<EquipInfoControl> mControl;
  Action<> close;
  void UpdateEquipInfo(Shared<RoleBagItemVo> itemVo, EquipBagInfoPanelType infoPanelType) { NOT_SHOWN; }
  void RuneUpdata() { NOT_SHOWN; }
  void PlayEffectEntry(int32 index, bool isBaseEntry) { NOT_SHOWN; }  // it has grown
  // A place for a rune: closed, empty or with its rune. The label may be absent.
  static void SetRuneIcon(bool isUnLook, int32 runeID, Handle<Sprite> icon, int32 PosType, Handle<Label> label) {
    NOT_SHOWN;
  }
  static void UnLockRunePos(uint64 id, const Proto::Com::RunePosInfo& place) { NOT_BUILT; }  // asks for the price first
  void RefreshRunePosRandom(bool refresh, bool showEffect) { NOT_SHOWN; }
  static inline bool isRunePosRandomPanel = false;  // the panel that rolls places anew is there
  void UpdateInfoLegendForge(Shared<RoleBagItemVo> itemVo, Ptr<Data::LegendFroge> row) { NOT_SHOWN; }
};

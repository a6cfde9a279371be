#pragma once
#include <vector>

#include "Forward.h"
#include "ui/Screen.h"

class RoleBagWashInfoControl;
class WashEntryItem;
struct RoleBagItemVo;

// An affix of a piece that can be rolled anew, and the pool that it comes from.
struct WashableEntry {
  Shared<Proto::Com::EntryAttr> entry;
  int32 pool = 0;
};

// Rolls an affix of AppGlobal::roleBagItemVo anew. Once one has been chosen, only that one can be rolled again.
class RoleBagWashInfo final : public Screen<RoleBagWashInfoControl> {
 public:
  static std::vector<WashableEntry> GetNeedWashEntry(const RoleBagItemVo& piece);

  void OnWsResult(Shared<Proto::CS::WashAttrEquipRes> reply);
  void OnConfirmWsResult(Shared<Proto::CS::ConfirmWashAttrRes> reply);

  void OnLoadSuccess() override;

 private:
  bool IsWashed() const;
  void ShowTitle();
  void UpdateScreen();
  void OnOwned();
  void UpdateCosts();
  void UpdataWashEntry();
  void Pick(size_t row);
  void UpdataWashAllEntry();
  void UpdataWashSaveEntry(const Proto::CS::WashAttrEquipRes& reply);
  void ChooseResult(size_t row);
  void showFinalSaveEntry();
  void ShowResults(bool show);  // or what the picked affix can become
  bool HasJustTurned() const;
  void ShowEffectWsh();
  void WashClick_();
  void WashClick();
  void WashClick_close();
  void WashOKClick();
  void WashGiveUpClick();
  void OnClickBack(Handle<SceneObject> clicked);  // nothing: code closes the page

  Shared<RoleBagItemVo> itemVo;
  std::vector<WashableEntry> entries_;
  size_t picked_ = 0;
  Shared<Proto::Com::EntryAttr> entryAttr;  // the chosen result
  Shared<Proto::CS::WashAttrEquipRes> results_;
  double turnedAt_ = -1;  // from "Roll" to the results, or back
  std::vector<Handle<WashEntryItem>> washEntryItems, targetEntryItems, saveEntryItems;
};

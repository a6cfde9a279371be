#pragma once
#include <optional>
#include <string>

#include "Forward.h"
#include "audio/ScreenMusic.h"
#include "ui/Screen.h"
#include "ui/TittleBar.h"

class VersionActivityScreenControl;
class VersionRewardItem;
enum class FunctionType : int32;
enum class UIMsg : int32;
struct VersionSubActivityInfo;

// A large event that comes with a version: what it brings, the doors to what takes part, the camps' scores.
class VersionActivityScreen final : public Screen<VersionActivityScreenControl> {
 public:
  void OnLoadSuccess() override;
  void OnClickedSystemHelp() override;
  void OnClose() override;
  void CloseToCity() override;  // at once
  void Update() override;

  void Leave(Action<> go, Action<> back = {});  // for another feature; `back`: what else opens once he returns

 private:
  void BindDoors();

  void InitCells();
  void InitCell(VersionRewardItem& cell, const VersionSubActivityInfo& part);
  size_t FirstCell() const;
  void OnSubActivityClick(size_t chosen);
  void HighLightButtonBtn(int32 index);

  void ShowCurrency();
  void OnTurntable();
  void OnScores();
  void OnQuests();
  void Finish();

  // ---- What the chosen part brings (VersionActivityShowcase.cpp)
  void UpdatePreviewReward(int32 id, Vector3 position, Vector3 scale);
  void SetSoulcoreMask(int32 soulCore);
  Map<int32, Handle<SceneObject>> previewSoulCoreGoDic;
  Handle<SceneObject> goSelectSoulcore;
  int32 wanted_ = 0;

  bool popActivity = false;  // the city may announce something afterwards
  std::optional<ScreenMusic> music_;
  std::optional<CoverTitle> title_;
  bool haveClose = false, turntableIsOutofdate = false;
  size_t chosen_ = 0;                            // part
  static inline std::optional<size_t> opensOn_;  // part, the next time only
  int32 soulcoreId = -1;                         // of the chosen part; -1: it has none
};

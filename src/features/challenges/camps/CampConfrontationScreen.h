#pragma once
#include <deque>
#include <vector>

#include "Forward.h"
#include "ui/Screen.h"
#include "ui/TittleBar.h"

class CampAttackItem;
class CampConfrontItem;
class CampConfrontationScreenControl;
class Label;
enum class UIMsg : int32;

// The three camps gather points: roles spend things to attack another camp or to help their own.
class CampConfrontationScreen final : public Screen<CampConfrontationScreenControl> {
 public:
  void OnLoadSuccess() override;
  void OnClose() override;

 private:
  void ShowCamps();
  void ShowTiers();
  void ShowOwn();
  void ShowLogs();
  void AddLog(const Proto::CS::CampConfrontLogInfo& log);
  void ShowLastLog();
  void UpdateAttackList();
  void UpdateOwnSource();
  bool IsOwnCamp() const;  // chosen
  void OnSelectCamp(const Message<UIMsg>& message);
  void OnAttack(const Message<UIMsg>& message);
  void OnAttackDone();
  void ShowFlyLabel();
  void HideFlyLabel();

  Shared<Proto::CS::ResCampConfrontInfo> resInfo;
  Handle<CampConfrontItem> selectCamp;
  Handle<CampAttackItem> selectAttackItem;
  std::vector<Handle<CampAttackItem>> campAttackItems;
  std::vector<Handle<Label>> flylabelPool;
  std::deque<Handle<Label>> useFlylabelPool;  // in flight, the oldest first
  std::optional<CoverTitle> title_;
};

#pragma once
#include "Forward.h"
#include "core/UIMsg.h"
#include "ui/Screen.h"

class HandbookHomeItem;
class HandbookPanelBase;
class HandbookScreenControl;
class SoundVolumeManager;

// The book of all that can be collected. Its home page shows how much of each kind is there, and a button that pays for
// a new entry or opens the chest that came with the last one.
class HandbookScreen final : public Screen<HandbookScreenControl> {
 public:
  Handle<HandbookPanelBase> CurrentPanel;  // the page of a kind that was shown last
  void SetActiveHomePanel(bool show);
  // The rewards for whole collections. Each kind comes back as it was left.
  void SetTaskRewardActive(bool show, Proto::CS::HandbookRewardType type);
  void SetIniTaskRewardActive(Proto::CS::HandbookRewardType type) { SetTaskRewardActive(TaskShowState[type], type); }
  void HideTaskReward();

  void RefreshHome();
  void RefreshChestRewardChest();
  void RefreshRedPoint();
  void HandleInfo();  // has come anew: after a lost line it may say more than this screen knows

  void OnLoadSuccess() override;
  void OnClose() override;

 private:
  void SetComponentForPCVersion();
  void ShowGuideEffect();
  void ShowMaterialEffect();
  void SetEffect(float progress);
  void MuteTree();
  void OnClickClose();
  void OnClickActiveHandbook();
  void OnClickAddMaterial();
  void OnClickRule();
  void HandleActiveHandbook(const Message<UIMsg>& message);
  void HandleGetChestReward(const Message<UIMsg>& message);
  void ShowActivated(const Proto::CS::HandbookActiveRes& reply);
  void ActiveSoulCore(int32 id);
  void ActiveWorld(int32 id);
  void ActiveMusic(int32 id);

  Map<Proto::CS::HandbookRewardType, bool> TaskShowState;
  Handle<SceneObject> handbookGuideEff;
  bool isLoadingGuide_ = false;
  Handle<SoundVolumeManager> tree_;  // of the city: silent meanwhile
  float volumeHug = 0;
};

#pragma once
#include <string>

#include "core/MessageDispatcher.h"
#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"

class AccountSettingControl;
class FeedBackSettingControl;
class GameSettingControl;
class GiftSettingControl;
class SetQualityControl;
enum class MsgConst : int32;

// The pages of SystemSettingScreen. Each sits beside its widgets.

// What the player changes counts at once; only what it hides in the city waits for CommitChanges.
class SystemSettingGameSettingPage final : public Component {
 public:
  void Start() override;
  void CommitChanges();

 private:
  void Fill();
  Routine BindChanges();
  Handle<GameSettingControl> mControls;
  bool isPlayerInfoChanged = false;
};

class SystemSettingAccountPage final : public Component {
 public:
  void Start() override;

 private:
  void Refresh();
  void OnClickedNeedRegister();
  void OnClickedUpload();
  void OnClickedChangePswd();
  void OnClickedCpBack();
  void OnClickedCpSubmit();
  void ChangePassword();
  void ChangePass(int32 result);  // the name has changed, or not
  void GetRes(int32 result);      // so has the password
  Handle<AccountSettingControl> mControls;
};

// A word to the makers, over the web.
class SystemSettingFeedbackPage final : public Component {
 public:
  void Start() override;

 private:
  void OnClickedSend();
  void CountCharacters();
  Routine Post(std::string text);
  Handle<FeedBackSettingControl> mControls;
};

class SystemSettingGiftPage final : public Component {
 public:
  void Start() override;

 private:
  void OnClickedSend();
  Handle<GiftSettingControl> mControls;
};

// Two levels of graphics, and the way back to the login.
class SystemSettingQuality final : public Component {
 public:
  void Start() override;

 private:
  void OnChangeGraphics(int32 level);
  void OnClickedBack();
  Handle<SetQualityControl> mControls;
};

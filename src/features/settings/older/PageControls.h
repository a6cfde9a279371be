/*
 * Groups the widget handles of the older settings pages, one component per page, with no behaviour
 * beyond listing them. Each Fields call gives the field list a name together with the handle that
 * belongs to it. The page components keep a handle to their group and reach their widgets through
 * it.
 */
#pragma once
#include "engine/ui/Widgets.h"

// The widgets of the pages of SystemSettingScreen.

class GameSettingControl final : public Component {
 public:
  // Graphics has three levels here, against the two in SetQualityControl.
  Handle<Toggle> tglGraphicHigh, tglGraphicMiddle, tglGraphicLow, tglSoundBgm, tglSoundSFX, tglVibration;
  Handle<Toggle> tglHidePlayer, tglHidePlayerInfo, tglHidePlayerEFX, tglHideBlood;
  Handle<Toggle> tglForbiddenTeamInvite, tglForbiddenAddFriend;
  Handle<Toggle> tglChWords, tglJpnWords, tglTcWords, tglEnWords, tglChVoice, tglJpnVoice;
  Handle<Slider> slVolumeBgm, slVolumeSFX;

  // None of these is marked Optional. The string is the key of the field and is separate from the
  // member name, so a renamed member can keep its key, while a new handle needs an entry of its
  // own.
  void Fields(FieldList& f) override {
    f("tglGraphicHigh", tglGraphicHigh)("tglGraphicMiddle", tglGraphicMiddle)("tglGraphicLow", tglGraphicLow);
    f("tglSoundBgm", tglSoundBgm)("tglSoundSFX", tglSoundSFX)("tglVibration", tglVibration);
    f("slVolumeBgm", slVolumeBgm)("slVolumeSFX", slVolumeSFX)("tglHidePlayer", tglHidePlayer);
    f("tglHidePlayerInfo", tglHidePlayerInfo)("tglHidePlayerEFX", tglHidePlayerEFX)("tglHideBlood", tglHideBlood);
    f("tglForbiddenTeamInvite", tglForbiddenTeamInvite)("tglForbiddenAddFriend", tglForbiddenAddFriend);
    f("tglChWords", tglChWords)("tglJpnWords", tglJpnWords)("tglTcWords", tglTcWords)("tglEnWords", tglEnWords);
    f("tglChVoice", tglChVoice)("tglJpnVoice", tglJpnVoice);
  }
};

// Belongs to SystemSettingAccountPage, which holds it as mControls.
class AccountSettingControl final : public Component {
 public:
  Handle<Label> lbAccountID, lbNickName, lbPassWord, tipText;
  Handle<Button> btnSwitchAcc, btnUpload, btnChangePassword, btnCpBack, btnCpSubmit, btnNeedRegister, btnLogin;
  Handle<SceneObject> ChangePasswordPanel, NeedLoginPanel;
  Handle<InputField> inPassword1, inPassword2, inName;

  void Fields(FieldList& f) override {
    f("lbAccountID", lbAccountID)("lbNickName", lbNickName)("lbPassWord", lbPassWord)("tipText", tipText);
    f("btnSwitchAcc", btnSwitchAcc)("btnUpload", btnUpload)("btnChangePassword", btnChangePassword);
    f("btnCpBack", btnCpBack)("btnCpSubmit", btnCpSubmit)("btnNeedRegister", btnNeedRegister)("btnLogin", btnLogin);
    f("ChangePasswordPanel", ChangePasswordPanel)("NeedLoginPanel", NeedLoginPanel);
    f("inPassword1", inPassword1)("inPassword2", inPassword2)("inName", inName);
  }
};

// Belongs to SystemSettingFeedbackPage, which reads the message and posts it from a Routine.
class FeedBackSettingControl final : public Component {
 public:
  Handle<InputField> inputMessage;
  Handle<Label> lbRemainWordNumber;
  Handle<Button> btnSend, btnContactMe, btnWebsite, btnForum;

  void Fields(FieldList& f) override {
    f("inputMessage", inputMessage)("lbRemainWordNumber", lbRemainWordNumber)("btnSend", btnSend);
    f("btnContactMe", btnContactMe)("btnWebsite", btnWebsite)("btnForum", btnForum);
  }
};

// Belongs to SystemSettingGiftPage. Its input is a separate handle from inCDKey in
// SettingScreenControl.
class GiftSettingControl final : public Component {
 public:
  Handle<InputField> inputText;
  Handle<Button> btnSend;
  void Fields(FieldList& f) override { f("inputText", inputText)("btnSend", btnSend); }
};

class SetQualityControl final : public Component {
 public:
  Handle<Toggle> btn_LowQuality, btn_HightQuality;
  Handle<Button> btn_backLogin, btn_continue;
  Handle<Label> LabUid;
  // The keys repeat the members' spelling exactly, prefix included. Whatever supplies the fields
  // has to use the same spelling, so a key is not to be tidied on one side alone.
  void Fields(FieldList& f) override {
    f("btn_LowQuality", btn_LowQuality)("btn_HightQuality", btn_HightQuality)("btn_backLogin", btn_backLogin);
    f("btn_continue", btn_continue)("LabUid", LabUid);
  }
};

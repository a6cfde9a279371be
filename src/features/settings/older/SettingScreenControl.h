/*
 * Collects the widgets of the older settings screen: its own buttons and labels, handles to the
 * page controls, and a table of labels with fixed text. kTexts pairs the name of a label with a
 * text key, and labels holds the widgets in the same order. Fields lists the single handles first
 * and then walks the table, so a new fixed label needs one new row and nothing else here.
 */
#pragma once
#include <array>

#include "engine/ui/Widgets.h"
#include "features/settings/older/PageControls.h"
#include "ui/UIControlBase.h"

class SettingScreenControl final : public UIControlBase {
 public:
  Handle<Button> btnBack, btnGift, btnGiftBack, btnReqPickCDKey;
  Handle<GameSettingControl> goGameSetting;
  Handle<AccountSettingControl> goIDSetting;
  Handle<FeedBackSettingControl> goFeedback;
  Handle<GiftSettingControl> goGift;
  Handle<SetQualityControl> qualityPage;
  Handle<Toggle> btnGameSetting, btnIDSetting;
  Handle<SceneObject> spSettingRedPoint, btnChannelLogout, GiftCDKeyPanel;
  Handle<InputField> inCDKey;
  /* lbIDSetting and lbIDSettingSelect have no row in kTexts, so the table gives them no text. */
  Handle<Label> tipCDKeyText, lbIDSetting, lbIDSettingSelect;

  /* Fields reads label alone; key is there for the code that fills in the words. */
  struct Text {
    const char *label, *key;
  };
  /* Keys may repeat: lbGameSetting and lbGameSettingSelect share uiSettingGameSetting. Label names
     must stay unique, since each one names a single field. */
  static constexpr Text kTexts[] = {
      {"lbGameSetting", "uiSettingGameSetting"},
      {"lbGameSettingSelect", "uiSettingGameSetting"},
      {"lbQuality", "uiSettingGraphic"},
      {"lbLanguage", "uiSettingLNG"},
      {"lbSound", "uiSettingSoundSetting"},
      {"lbQualityLow", "uiSettingGraphicLv_L"},
      {"lbQualityMaddle", "uiSettingGraphicLv_M"},
      {"lbQualityHigh", "uiSettingGraphicLv_H"},
      {"lbBGM", "uiSettingSS_BGM"},
      {"lbGameSound", "uiSettingSS_Effect"},
      {"lbBGMLow", "uiSettingSS_vol_Mute"},
      {"lbSoundLow", "uiSettingSS_vol_Mute"},
      {"lbBGMMaddle", "uiSettingSS_vol_Med"},
      {"lbSoundMaddle", "uiSettingSS_vol_Med"},
      {"lbBGMHigh", "uiSettingSS_vol_High"},
      {"lbSoundHigh", "uiSettingSS_vol_High"},
      {"lbCurArchive", "uiSettingCurrentArchive"},
      {"lbArchiveID", "uiSettingArchiveNum"},
      {"lbArchiveName", "uiSettingAccountName"},
      {"lbArchivePassword", "uiSettingAccountPW"},
      {"lbArchiveChange", "uiSettingSwitchArchive"},
      {"lbArchiveUpload", "uiSettingUploadArchive"},
      {"lbPasswordChange", "uiSettingResetPassword"},
      {"lbPasswordChangeTitle", "uiSettingResetPassword"},
      {"lbPasswordChangeSure", "UIPopDialogSure"},
      {"lbGoRegister", "uiSettingGoRegister"},
      {"lbGiftCode", "uiSettingCDK"},
      {"lbGiftCodeTitle", "uiSettingCDK"},
      {"lbGiftCodeCancle", "UIPopDialogCancel"},
      {"lbGiftCodeSure", "uiSettingCDK_GetItem"},
      {"lbMoreADS", "uiSettingCDK_MoreInfo"},
  };
  /* Sized from kTexts, so labels[i] belongs to kTexts[i] and both have to be walked with the same
     index. */
  std::array<Handle<Label>, std::size(kTexts)> labels;

  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("btnBack", btnBack)("btnGift", btnGift)("btnGiftBack", btnGiftBack)("btnReqPickCDKey", btnReqPickCDKey);
    f("goGameSetting", goGameSetting)("goIDSetting", goIDSetting)("goFeedback", goFeedback)("goGift", goGift);
    f("qualityPage", qualityPage)("btnGameSetting", btnGameSetting)("btnIDSetting", btnIDSetting);
    f("spSettingRedPoint", spSettingRedPoint)("btnChannelLogout", btnChannelLogout)("GiftCDKeyPanel", GiftCDKeyPanel);
    f("inCDKey", inCDKey)("tipCDKeyText", tipCDKeyText)("lbIDSetting", lbIDSetting);
    f("lbIDSettingSelect", lbIDSettingSelect);
    /* For i = 2 this lists labels[2] as lbQuality, whose text key is uiSettingGraphic. */
    for (size_t i = 0; i < labels.size(); i++) f(kTexts[i].label, labels[i]);
  }
};

#include "account/ProxyUser.h"
#include "app/AppGlobal.h"
#include "cs/cs_def.pb.h"
#include "cs/cs_login.pb.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "features/settings/GameSystemSetting.h"
#include "features/settings/older/SettingScreenControl.h"
#include "features/settings/older/SystemSettingScreen.h"
#include "net/NetDataMgr.h"
#include "net/records/ServerControl.h"
#include "tests/features/Growth.h"
#include "tests/net/Answer.h"

namespace {

using Settings = GameSystemSetting;
Ptr<Settings> Current() { return AppGlobal::GameSetting(); }

class OlderSettingsTest : public Growth {
 protected:
  static Handle<SystemSettingScreen> Open() { return GameUI::Show<SystemSettingScreen>(); }
};

TEST_F(OlderSettingsTest, GamePageShowsAndChangesWhatIsSet) {
  Current()->SetSetting(Settings::GraphicQuality, 9);
  Current()->SetSetting(Settings::WordsLanguage, 3);
  Current()->SetSetting(Settings::VolumeBGM, 57);
  auto screen = Open();
  auto& page = *screen->control->goGameSetting;
  EXPECT_EQ(Current()->GetSetting(Settings::VolumeBGM), 57);  // to show it changes nothing
  EXPECT_TRUE(page.tglEnWords->Value());
  for (auto& level : {page.tglGraphicLow, page.tglGraphicMiddle, page.tglGraphicHigh}) EXPECT_FALSE(level->Value());

  page.tglGraphicHigh->OnClick();
  page.tglGraphicMiddle->OnClick();
  EXPECT_FALSE(page.tglGraphicHigh->Value());
  EXPECT_EQ(Current()->GetSetting(Settings::GraphicQuality), 7);
  page.slVolumeBgm->SetValue(0.999f);
  EXPECT_EQ(Current()->GetSetting(Settings::VolumeBGM), 99);
  page.tglForbiddenTeamInvite->SetValue(true);
  page.tglChWords->OnClick();
  EXPECT_EQ(AppGlobal::WordsLanguage, LanguageType::zh_CN);
  EXPECT_EQ(screen->control->lbIDSetting->Text(), "账号信息");

  ASSERT_TRUE(Click(screen->control->btnBack));
  World::AdvanceFor(1);
  EXPECT_FALSE(screen);
  EXPECT_TRUE(Open()->control->goGameSetting->tglForbiddenTeamInvite->Value());
}

TEST_F(OlderSettingsTest, NewPassword) {
  auto screen = Open();
  screen->InitSelectColumnUserInfo();
  World::Advance(0.02f);
  auto& page = *screen->control->goIDSetting;
  EXPECT_TRUE(page.object->ActiveInHierarchy());
  EXPECT_FALSE(screen->control->goGameSetting->object->ActiveInHierarchy());
  ProxyUser::Instance()->autoGen = 1;  // a guest, who needs a name
  ExecuteClickEvents(page.btnChangePassword->object);
  const struct {
    std::string password, repeated, name, tip;
  } kRefused[] = {{"12345", "12345", "bert", "uiSettingAccountSub_1"},
                  {"1234567890123", "1234567890123", "bert", "uiSettingAccountSub_2"},
                  {"123 56", "123457", "bert", "uiSettingAccountSub_3"},
                  {"123 56", "123 56", "bert", "uiSettingAccountSub_4"},
                  {"123456", "123456", "", "uiRegisterDesc"}};
  auto submit = [&](const std::string& password, const std::string& repeated, const std::string& name) {
    page.inPassword1->SetValue(password);
    page.inPassword2->SetValue(repeated);
    page.inName->SetValue(name);
    ExecuteClickEvents(page.btnCpSubmit->object);
  };
  for (auto& [password, repeated, name, tip] : kRefused) {
    submit(password, repeated, name);
    EXPECT_EQ(page.tipText->Text(), GetUIText(tip)) << password;
  }
  Store()->roleId = 0;  // not in the game yet
  CClientSendMessage::GatewayProcessLayer()->ConnectToServer("127.0.0.1", 1);
  submit("abcdef123456", "abcdef123456", "bert");
  Answer(Proto::CS::CT_Account, Proto::CS::CC_AccountChangeNameRes);
  EXPECT_TRUE(page.ChangePasswordPanel->ActiveSelf());  // the password comes second
  Answer(Proto::CS::CT_Account, Proto::CS::CC_AccountChangePwdRes);
  EXPECT_FALSE(page.ChangePasswordPanel->ActiveSelf());
  EXPECT_EQ(page.lbNickName->Text(), "bert");
  EXPECT_EQ(ProxyUser::Instance()->AccountPassword(), "abcdef123456");
}

TEST_F(OlderSettingsTest, GiftCodesAndFeedback) {
  ProxyUser::Instance()->ServerControl->SwitchControl.LoginBtn = 0;
  auto screen = Open();
  auto& c = *screen->control;
  EXPECT_FALSE(c.btnIDSetting->object->ActiveSelf());
  ASSERT_TRUE(Click(c.btnGift));
  ExecuteClickEvents(c.btnReqPickCDKey->object);
  EXPECT_EQ(c.tipCDKeyText->Text(), GetUIText("uiSettingCDK_Error_1"));
  c.goFeedback->inputMessage->characterLimit = 200;
  c.goFeedback->inputMessage->SetValue("twelve signs");
  EXPECT_EQ(c.goFeedback->lbRemainWordNumber->Text(), "12/200");
}

}  // namespace

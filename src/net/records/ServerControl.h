#pragma once
#include <string>
#include <vector>

#include "net/records/WebRecBase.h"

// What the operators allow at present, as the web service tells it.

struct VersionCheckInfo {
  int32 MinPlayCodeVersion = -1, LatestCodeVersion = -1;
  std::string MinCodeVersion, LatestNewCodeVersion;  // "0.6.5"; both empty: no version is refused
  std::string Url;                                   // where the new version is to be had

  void Fields(FieldList& f) {
    f("MinPlayCodeVersion", MinPlayCodeVersion)("LatestCodeVersion", LatestCodeVersion);
    f("MinCodeVersion", MinCodeVersion)("LatestNewCodeVersion", LatestNewCodeVersion)("Url", Url);
  }
};

struct SwitchControl {
  int32 CouldLogin = 0;
  int32 IsTestTime = 1;
  int32 LoginBtn = 1;  // 1 shows the account in the settings
  int32 Redeem = 1;    // 1 shows the button for gift codes
  int32 Bindaccount = 0;
  int32 TOSAAdditionalDropCount = 3;
  int32 FashionGift1 = 0;
  VersionCheckInfo VersionInfo;
  int32 GameAntiAddiction = 0;
  int32 AdSwitch = 102;  // above 100: adverts for goods are on; then showings, then their count, a digit each
  int32 AdOpenLevel = 0;
  std::string SupportContact;  // "-": none
  int32 InstanceRankCall = 0;  // chance of calling for help by itself, per cent
  int32 WhiteListLogin = 0;    // logins by phone name their number

  void Fields(FieldList& f) {
    f("CouldLogin", CouldLogin)("IsTestTime", IsTestTime)("LoginBtn", LoginBtn)("Redeem", Redeem);
    f("Bindaccount", Bindaccount)("TOSAAdditionalDropCount", TOSAAdditionalDropCount)("FashionGift1", FashionGift1);
    f("VersionInfo", VersionInfo)("GameAntiAddiction", GameAntiAddiction)("AdSwitch", AdSwitch);
    f("AdOpenLevel", AdOpenLevel)("SupportContact", SupportContact)("InstanceRankCall", InstanceRankCall);
    f("WhiteListLogin", WhiteListLogin);
  }
};

struct UserTag {
  int32 BlackListType = 0;  // otherwise the account may not enter
  int32 DeviceChanged = 0;
  std::string Pwd;
  int32 ServerID = 0;
  std::string ServerName;
  int32 ServerStatus = 1;

  void Fields(FieldList& f) {
    f("BlackListType", BlackListType)("DeviceChanged", DeviceChanged)("Pwd", Pwd)("ServerID", ServerID);
    f("ServerName", ServerName)("ServerStatus", ServerStatus);
  }
};

struct SalesPromotionItem {
  std::string DiscountString, Content;
  int32 OriginalPrice = 0, PresentPrice = 0;
  std::string CurrencySigns;
  int32 SalesId = 0;  // of the transaction
  void Fields(FieldList& f) {
    f("DiscountString", DiscountString)("Content", Content)("OriginalPrice", OriginalPrice);
    f("PresentPrice", PresentPrice)("CurrencySigns", CurrencySigns)("SalesId", SalesId);
  }
};

struct SalesPromotion {
  std::vector<::SalesPromotionItem> SalesPromotionItem;
  int32 Id = -1;  // there is none
  void Fields(FieldList& f) { f("SalesPromotionItem", SalesPromotionItem)("Id", Id); }
};

struct RecServerControl : WebRecBase {
  ::UserTag UserTag;
  ::SwitchControl SwitchControl;
  ::SalesPromotion SalesPromotion;
  int32 AreaCouldLogin = 0;

  void Fields(FieldList& f) {
    WebRecBase::Fields(f);
    f("UserTag", UserTag)("SwitchControl", SwitchControl)("SalesPromotion", SalesPromotion);
    f("AreaCouldLogin", AreaCouldLogin);
  }
};

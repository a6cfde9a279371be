/*
 * Holds the widget handles for the three parts of the mail screen: a row, the panel of the chosen
 * mail, and the screen that contains both. The code in MailScreen.cpp shows, hides and fills them.
 * Each class passes its handles by name to the field list, after those of its base.
 */
#pragma once
#include "engine/ui/Widgets.h"
#include "ui/UIControlBase.h"

class MailScreenItemControl final : public UIControlBase {
 public:
  // spChoosed and spUnChoosed are switched as opposites, so one of them shows once the choice has
  // been drawn.
  Handle<SceneObject> btnItem, goStartMark, spChoosed, spUnChoosed, redpoint;
  Handle<Label> lbTitle, lbSender, lbEndTime;
  Handle<SceneObject> spType1, spType2;  // with attachments, without
  Handle<Widget> spLightGroup;           // darkened once there is nothing left to do
  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("btnItem", btnItem)("lbTitle", lbTitle)("lbSender", lbSender)("lbEndTime", lbEndTime)("goStartMark", goStartMark);
    f("spType1", spType1)("spType2", spType2)("spChoosed", spChoosed)("spUnChoosed", spUnChoosed);
    f("spLightGroup", spLightGroup)("redpoint", redpoint);
  }
};

// MailRewardsTips is added to this control's object and finds it there with Get.
class MailRewardsTipsControl final : public UIControlBase {
 public:
  Handle<SceneObject> btnGet, btnFavorite, goPrizeTip, bgEmpty;
  // ShowGifts reads the caption of lbbtnGet back to notice when the button turns from claiming to
  // deleting, so other code must not change that text.
  Handle<Label> lbbtnGet, lbContent, lbTitle, lbSender, lbSendTime;
  Handle<Sprite> spFavoriteMark;
  Handle<Grid> grPrize;
  Handle<SceneObject> spPickedSign;  // copied onto what has been claimed
  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("btnGet", btnGet)("lbbtnGet", lbbtnGet)("btnFavorite", btnFavorite)("spFavoriteMark", spFavoriteMark);
    f("lbTitle", lbTitle)("lbSender", lbSender)("lbSendTime", lbSendTime)("lbContent", lbContent);
    f("goPrizeTip", goPrizeTip)("grPrize", grPrize)("spPickedSign", spPickedSign)("bgEmpty", bgEmpty);
  }
};

class MailScreenControl final : public UIControlBase {
 public:
  Handle<Grid> grItemParent;
  Handle<ScrollView> itemScrollView;
  // Hidden at load and copied for each mail.
  Handle<MailScreenItemControl> itemTemplet;
  Handle<MailRewardsTipsControl> mailRewardsTip;
  // InitChoose shows either bgEmpty or goContent.
  Handle<SceneObject> bgEmpty, goContent, btnDelRead, btnClaimAll;
  Handle<Label> lbAddresser, lbDefaultTitle, lbDefaultDesc;
  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("grItemParent", grItemParent)("itemScrollView", itemScrollView)("itemTemplet", itemTemplet);
    f("mailRewardsTip", mailRewardsTip)("bgEmpty", bgEmpty)("goContent", goContent)("btnDelRead", btnDelRead);
    f("btnClaimAll", btnClaimAll)("lbAddresser", lbAddresser)("lbDefaultTitle", lbDefaultTitle);
    f("lbDefaultDesc", lbDefaultDesc);
  }
};

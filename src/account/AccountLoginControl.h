/*
 * Holds the widgets of the login form and ties them by name to the layout through Fields. The
 * screen reads and writes them through plain handles, while two handles lead to larger parts: the
 * list of known accounts, a component with its own Start and Update, and the registration form, a
 * control type that another screen uses too. Handles bound as Optional may stay empty, so code
 * that dereferences one has to test it first.
 */
#pragma once
#include "account/AccountRegisterControl.h"

// The accounts that this device knows.
class AccountHistoryLogin final : public Component {
 public:
  Handle<Button> BtnLogin, BtnRegist, BtnChangeAccount;
  Handle<PopupList> AccountList;
  Handle<Sprite> ArrowSpr;

  void Start() override;
  void Update() override;
  // ArrowSpr alone may be missing from the layout; the buttons and the list are bound as required.
  void Fields(FieldList& f) override {
    f("BtnLogin", BtnLogin)("BtnRegist", BtnRegist)("BtnChangeAccount", BtnChangeAccount)("AccountList", AccountList);
    f("ArrowSpr", ArrowSpr, Optional);
  }
};

class AccountLoginControl final : public UIControlBase {
 public:
  Handle<Button> btnBack, btnLogin, btnTourist, btn2LoginPanel, btn2Regiest;
  Handle<InputField> inAccUname, inPassword;
  Handle<Label> AccUid, AccUname, tipText, lbBtnTourst, lbBtnLogin, lbBtnRegister, lbBtnEnter, lbBtnLoginOther,
      lbBtnRegisterNew, lbChangeAccount, lbBtnChangeAccount, lbRegisterAccount;
  Handle<SceneObject> picMask, LogininPanel, TourstPanel, Title, ReturnBtn;
  Handle<AccountHistoryLogin> AHLControl;
  Handle<AccountRegisterControl> RegisterControl;

  // The base binds its own fields first. The strings are the names under which the widgets are
  // looked up, so odd spellings such as "btn2Regiest" must stay in step with the layout.
  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("btnBack", btnBack)("btnLogin", btnLogin)("inAccUname", inAccUname)("inPassword", inPassword)("AccUid", AccUid);
    f("AccUname", AccUname)("tipText", tipText)("picMask", picMask, Optional)("btnTourist", btnTourist);
    f("lbBtnTourst", lbBtnTourst, Optional)("lbBtnLogin", lbBtnLogin, Optional);
    f("lbBtnRegister", lbBtnRegister, Optional)("lbBtnEnter", lbBtnEnter, Optional);
    f("lbBtnLoginOther", lbBtnLoginOther, Optional)("lbBtnRegisterNew", lbBtnRegisterNew, Optional);
    f("lbChangeAccount", lbChangeAccount, Optional)("lbBtnChangeAccount", lbBtnChangeAccount, Optional);
    f("lbRegisterAccount", lbRegisterAccount, Optional)("btn2LoginPanel", btn2LoginPanel)("btn2Regiest", btn2Regiest);
    f("AHLControl", AHLControl)("LogininPanel", LogininPanel)("TourstPanel", TourstPanel)("Title", Title, Optional);
    f("ReturnBtn", ReturnBtn)("RegisterControl", RegisterControl);
  }
};

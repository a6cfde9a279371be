/*
 * Gathers the handles by which the login code reaches its widgets: title buttons, opening movie,
 * server list, queue, role slots and creation panel. It acts on nothing itself: Fields ties each
 * handle to a name, and LoginPanel's methods show, hide and call the widgets through them. On the
 * way to the role slots, for instance, startPanel is hidden, the camera moves, and then
 * goRoleSelectPanel is shown. ServerSelect, queuingPanel and goRoleCreatePanel are components that
 * bind their inner widgets in their own Fields.
 */
#pragma once
#include "account/login/AnnouncementPanel.h"
#include "account/login/QueuingPanel.h"
#include "account/login/RoleCreatePanel.h"
#include "account/login/RoleLoginItem.h"
#include "account/login/ServerListPanel.h"
#include "engine/ui/Widgets.h"
#include "engine/video/VideoPlayer.h"
#include "ui/UIControlBase.h"

class LoginPanelControl final : public UIControlBase {
 public:
  // ---- Start panel
  Handle<SceneObject> startPanel, goYYB, goEditionBtns, btnSwitchAcc, btnAnnouncement, btnSelectServer, btnSetting;
  Handle<Button> btnStart, btnTapTapStart, btnWeChatStart, btnQQStart, btnFacebookStart, btnGoogleStart,
      btnVellomarStart, quitGame;
  Handle<Label> lbServerName, lbVersion, ulFirstLineDesc, ulSecondLineDesc;  // the last two: some channels' notices
  Handle<Sprite2D> uiBGIMG;
  Handle<SceneObject> goSkeletonAnim;
  Handle<Sprite> lbServerCondition;
  Handle<SceneObject> btnAgeNotice, btnAgeNoticeClose, goAgeNoticePanel, btnUserCenter, btnLogoutAccount;
  Handle<TableLayout> tb16AgeNotice, tb18AgeNotice;
  Handle<Grid> ugBtnGrid;
  Handle<SceneObject> btnSmallPackageDownload;
  Handle<Label> lbDownLoadPercent;
  Handle<Sprite> spDownLoadIcon;
  Handle<AnnouncementPanel> clAnnouncementPanel;

  // ---- Opening movie
  Handle<VideoPlayer> pvMoviePlayer;
  Handle<SceneObject> pvMoviePlayerForPC, goMoviePlayer, btnStartPV, btnStopPV, UI_Start_eff;

  // ---- Servers and roles
  Handle<ServerListPanel> ServerSelect;
  Handle<QueuingPanel> queuingPanel;
  // goRoleSelectPanel gives way to the creation panel while a role is being made, and comes back
  // when that one has closed.
  Handle<SceneObject> goRoleSelectPanel, RoleHideMask;
  // Slot i belongs to the job at place i of RoleSwitchMap. The slots are read with at(), so having
  // fewer of them than jobs would throw.
  std::vector<Handle<RoleLoginItem>> RoleItem;  // a slot for each job
  Handle<RoleCreatePanel> goRoleCreatePanel;

  // The base class binds its own fields first. A handle that is added to the class needs an entry
  // here as well. A widget marked Optional may be missing, so its handle has to be tested before
  // it is dereferenced, as the creation panel does with its moviePlayer.
  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("startPanel", startPanel)("btnStart", btnStart)("btnTapTapStart", btnTapTapStart, Optional);
    f("goYYB", goYYB, Optional)("goEditionBtns", goEditionBtns, Optional)("btnWeChatStart", btnWeChatStart, Optional);
    f("btnQQStart", btnQQStart, Optional)("btnFacebookStart", btnFacebookStart, Optional);
    f("btnGoogleStart", btnGoogleStart, Optional)("btnVellomarStart", btnVellomarStart, Optional);
    f("lbServerName", lbServerName, Optional)("lbServerCondition", lbServerCondition, Optional);
    f("btnSwitchAcc", btnSwitchAcc)("btnAnnouncement", btnAnnouncement)("btnAgeNotice", btnAgeNotice, Optional);
    f("btnAgeNoticeClose", btnAgeNoticeClose, Optional)("goAgeNoticePanel", goAgeNoticePanel, Optional);
    f("tb16AgeNotice", tb16AgeNotice, Optional)("tb18AgeNotice", tb18AgeNotice, Optional)("lbVersion", lbVersion);
    f("quitGame", quitGame)("btnSelectServer", btnSelectServer)("goRoleSelectPanel", goRoleSelectPanel);
    f("RoleHideMask", RoleHideMask)("RoleItem", RoleItem, 3)("goRoleCreatePanel", goRoleCreatePanel);
    f("clAnnouncementPanel", clAnnouncementPanel)("ServerSelect", ServerSelect);
    f("btnUserCenter", btnUserCenter, Optional)("btnLogoutAccount", btnLogoutAccount, Optional);
    f("queuingPanel", queuingPanel)("btnSmallPackageDownload", btnSmallPackageDownload, Optional);
    f("lbDownLoadPercent", lbDownLoadPercent, Optional)("spDownLoadIcon", spDownLoadIcon, Optional);
    f("pvMoviePlayer", pvMoviePlayer, Optional)("pvMoviePlayerForPC", pvMoviePlayerForPC, Optional);
    f("goMoviePlayer", goMoviePlayer, Optional)("btnStartPV", btnStartPV, Optional)("btnStopPV", btnStopPV, Optional);
    f("UI_Start_eff", UI_Start_eff, Optional)("btnSetting", btnSetting)("ugBtnGrid", ugBtnGrid, Optional);
    f("ulFirstLineDesc", ulFirstLineDesc, Optional)("ulSecondLineDesc", ulSecondLineDesc, Optional);
    f("uiBGIMG", uiBGIMG, Optional)("goSkeletonAnim", goSkeletonAnim, Optional);
  }
};

/*
 * Offers a survey and opens it in the web view, at an address signed for the role. The survey and
 * its rewards are read from the store; GetEventTitle uses the survey untested, so it may be called
 * only once isEventEnable has found one.
 */
#include "features/activities/events/EventPageSurvey.h"

#include "account/WebViewScreen.h"
#include "com/com_role.pb.h"
#include "core/encoding/Digest.h"
#include "cs/cs_activity.pb.h"
#include "data/Language.h"
#include "engine/render/Texture.h"
#include "engine/ui/Widgets.h"
#include "features/activities/events/EventScreen.h"
#include "net/NetDataMgr.h"
#include "net/web/WebServices.h"
#include "ui/ComeBack.h"
#include "ui/DropItemInfo.h"
#include "ui/GameUIRoots.h"
#include "ui/Pictures.h"

static Shared<Proto::CS::SurveyQuestionRes> Survey() { return Store()->SurveyQuestion; }
static const std::vector<int32>& Rewards() { return Store()->RewardSurveyList; }

bool EventPageSurvey::isEventEnable() { return Survey() && !Survey()->question_url().empty(); }
std::string EventPageSurvey::GetEventTitle() { return Survey()->question_title(); }

// Counts the letters i at the end: "Survey III" gives the suffix "_3", and a title without them
// gets the plain name.
std::string EventPageSurvey::TitlePicture(const std::string& title) {
  const size_t last = title.find_last_not_of("iI"), count = title.size() - (last + 1);
  return "Pic_Title_WJDC" + (count ? "_" + std::to_string(count) : "");
}

std::string EventPageSurvey::AddressOf(const std::string& page, int64 role, int32 survey) {
  // Role 42 and survey 7 are sent as "42;7;" and a digest of "427" with the salt. The page's
  // address must not have a query of its own, since one is begun here.
  const std::string who = std::to_string(role), what = std::to_string(survey);
  return page + "?sojumpparm=" + who + ";" + what + ";" + Md5Text(who + what + WebServices::Get().SurveySalt);
}

void EventPageSurvey::Awake() {
  BindClick(btnStartSurvey, On<&EventPageSurvey::onClickSurvey>(this));
  lbSubTitle->SetText(GetUIText("uiSurveySubTitle"));
  lbBtnLabel->SetText(GetUIText("uiSurveyBtnJoin"));
  if (Survey()) spSurveyTitle->spriteName = TitlePicture(GetEventTitle());
}

void EventPageSurvey::OnEnable() {
  // Without a survey the icons wait for the reward list, which is looked at once per frame.
  Survey() ? UpdateRewardIcons(Rewards()) : (void)StartRoutine(WaitForRewardInfo());
  SpreadBackground(bg, pcTexture, 1.3333f);
}
Routine EventPageSurvey::WaitForRewardInfo() {
  while (Rewards().empty()) AWAIT(NextFrame());
  UpdateRewardIcons(Rewards());
}

void EventPageSurvey::onClickSurvey() {
  // Held in a local, so the survey outlives the closing of the screen below.
  auto survey = Survey();
  if (!survey) return;
  ComeBackTo<EventScreen>([] { EventScreen::OpenningPage = ActivityEventSID::SurveyQuestion; });
  GameUIRoots::Close<EventScreen>();
  const std::string address =
      AddressOf(survey->question_url(), static_cast<int64>(Store()->RoleBaseInfo->id()), survey->id());
  auto page = GameUIRoots::Open<WebViewScreen>().As<WebViewScreen>();
  page->LoadWebViewWithURL(address);
  page->SendRewardReq(survey->id());
}

void EventPageSurvey::Fields(FieldList& f) {
  EventPage::Fields(f);
  f("btnStartSurvey", btnStartSurvey)("spSurveyTitle", spSurveyTitle)("lbSubTitle", lbSubTitle);
  f("lbBtnLabel", lbBtnLabel)("bg", bg, Optional)("pcTexture", pcTexture, Optional);
}

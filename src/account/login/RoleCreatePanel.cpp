/*
 * Presents a job with its texts, branches and videos, and fills in proposed names for the new
 * role. ShowCreatePanel fills the widgets, sends the camera to the hero and opens the panel when
 * the camera reports back; CloseCreatePanel goes the opposite way and then runs the caller's
 * action. Choosing a branch marks its button and plays its video. The name is only held here: the
 * login panel reads inputRoleName and sends the request.
 */
#include "account/login/RoleCreatePanel.h"

#include "account/LoginPanel.h"
#include "account/LoginScreen.h"
#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "core/ExUIEvent.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/data_character_create.pb.h"
#include "data/data_job_change.pb.h"
#include "engine/animation/Animator.h"
#include "engine/video/VideoPlayer.h"
#include "net/NetDataMgr.h"
#include "net/records/Login.h"
#include "net/send/Login.h"
#include "story/CameraPathData.h"
#include "ui/GameUIRoots.h"
#include "ui/SmallWords.h"

namespace {

// The models belong to the login panel, so they are looked up through the screen. Nothing is
// played if the screen is gone or the job has no animator yet.
void PlayOnModel(int32 job, const char* state) {
  auto screen = GameUIRoots::Get<LoginScreen>();
  if (auto animator = screen ? screen->loginPanel->AnimatorOf(job) : nullptr) animator->Play(state, 0);
}

}  // namespace

void RoleCreatePanel::Fields(FieldList& f) {
  f("inputRoleName", inputRoleName)("btnCreteRole", btnCreteRole)("btnCanelCreateRole", btnCanelCreateRole);
  f("rolename", rolename)("roleEnglishname", roleEnglishname)("lbIntroduce", lbIntroduce)("icon", icon);
  f("randomNameBtn", randomNameBtn)("roleJobItems", roleJobItems, 3)("moviePlayer", moviePlayer, Optional);
  f("moviePlayerForPC", moviePlayerForPC, Optional)("goMovie", goMovie, Optional);
}

void RoleCreatePanel::Start() { BindClick(randomNameBtn, On<&RoleCreatePanel::RandomNameBtnClick>(this)); }

void RoleCreatePanel::ShowCreatePanel(int32 roleid) {
  CClientSendMessage::SendGetRandomName();  // the language may have changed
  RefreshPanel(roleid);
  // Kept for CloseCreatePanel, which has to send the same model back to its place.
  roleid_ = roleid;
  auto show = Action<>(this, [this] { object->SetActive(true); });
  // The panel opens when the camera calls back. In a scene without camera paths nobody would call,
  // so it opens at once.
  if (CameraPathData::instance)
    CameraPathData::instance->PlayCamera(roleid, show);
  else
    show();
  PlayOnModel(roleid, "standby_select_2");
  Show(moviePlayerForPC, false);
  Show(moviePlayer, true);
}

void RoleCreatePanel::CloseCreatePanel(Action<> closeFinish) {
  object->SetActive(false);
  // closeFinish follows the same rule as the opening: it is left to the camera if there is one,
  // and otherwise run directly.
  if (CameraPathData::instance)
    CameraPathData::instance->CloseCreatePanel(closeFinish);
  else
    closeFinish();
  PlayOnModel(roleid_, "standby_select_3_back");
}

// The id serves as the key of the creation row and as the job whose branches are looked up.
// Without a row the panel keeps what it showed before.
void RoleCreatePanel::RefreshPanel(int32 roleid) {
  auto data = DataManager::Instance();
  auto row = data->GetCharacterCreateByid(roleid);
  if (!row) return;
  lbIntroduce->SetText(GetUIText(row->job_desc()));
  rolename->SetText(GetUIText(row->name_cn()));
  roleEnglishname->SetText(GetUIText(row->name_eng()));
  icon->spriteName = row->character_icon();
  for (size_t i = 0; i < roleJobItems.size(); i++) {
    auto item = roleJobItems[i];
    const auto branch = static_cast<int32>(i);
    auto job = data->GetJobChangeByIDJOB(roleid, branch);
    // IsOpenJob is asked first, so the row of a closed branch isn't read. An open branch without a
    // name is hidden too.
    const bool isOpen = data->IsOpenJob(roleid, branch) && !job->job_name().empty();
    Show(item, isOpen);
    if (!isOpen) continue;
    item->icon->spriteName = job->skill_icon();
    item->jobName->SetText(GetUIText(job->job_name()));
    item->moveName = job->job_movie();
    // Only a click replaces the job's introduction with that of the branch.
    BindClick(item->btn, {this, [this, i, job] {
                            SoundManager::PlayUISound(UISoundID::ChoseDrop);
                            lbIntroduce->SetText(GetUIText(job->job_change_desc()));
                            JobSkillBtnCall(i);
                          }});
  }
  // The first branch is marked and its video started without a click, so the introduction of the
  // job itself stays in view.
  JobSkillBtnCall(0);
}

// A branch beyond the end unmarks all the buttons and plays nothing.
void RoleCreatePanel::JobSkillBtnCall(size_t branch) {
  for (size_t i = 0; i < roleJobItems.size(); i++) Show(roleJobItems[i]->selectObj, i == branch);
  if (branch < roleJobItems.size()) PlayMove(roleJobItems[branch]->moveName);
}

void RoleCreatePanel::PlayMove(const std::string& videoName) {
  Show(goMovie, true);
  if (!moviePlayer) return;
  const std::string file = "Movie/" + videoName + ".mp4";
  // A video that is already loaded is just played again, for example when the same branch is
  // clicked twice. A player that isn't ready or has failed loads the file anew even if the name
  // matches.
  const bool isLoaded = moviePlayer->fileName == file && moviePlayer->State() != VideoState::NotReady &&
                        moviePlayer->State() != VideoState::Error;
  if (!isLoaded) moviePlayer->Load(file);
  moviePlayer->Play();
}

// The last of the names that the server has proposed; new ones are asked for in time.
void RoleCreatePanel::RandomNameBtnClick() {
  Click();
  auto batch = Store()->randomNameRes;
  // Of three names, the first click takes the third and returns, and so does the next with the
  // second. The click that takes the last one also asks for a new batch, which can arrive before
  // the following click. Without a batch the field is left alone and one is asked for.
  if (batch && !batch->NameList.empty()) {
    inputRoleName->SetValue(batch->NameList.back());
    batch->NameList.pop_back();
    if (!batch->NameList.empty()) return;
  }
  CClientSendMessage::SendGetRandomName();
}

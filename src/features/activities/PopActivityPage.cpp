/*
 * Turns a server event into a SinglePopActivity and shows one such activity at a time on a shared
 * page. Init fills the texts and places; UpdateCurrentShowActivity then puts them on the page and
 * fetches pictures and figure where the activity has none yet. What is loaded is stored in the
 * activity, so coming back to it needs no second load. Loads end later, in any order, so their
 * callbacks compare the activity with shown_ before they touch what is visible.
 */
#include "features/activities/PopActivityPage.h"

#include "app/AppGlobal.h"
#include "content/LoadImageController.h"
#include "content/ResourceManager.h"
#include "core/ExUIEvent.h"
#include "core/common/Parsing.h"
#include "core/ex/Parse.h"
#include "cs/cs_pop_event_window.pb.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/data_soulcore.pb.h"
#include "data/rows/SoulCores.h"
#include "engine/animation/SkeletonAnimation.h"
#include "engine/render/Renderer.h"
#include "engine/render/Texture.h"
#include "engine/ui/Widgets.h"
#include "features/activities/SinglePopActivity.h"
#include "features/settings/GameSystemSetting.h"
#include "net/records/ServerTimeRes.h"
#include "ui/SmallWords.h"

static constexpr int32 kWithSoulCore = 1;  // kind of a page

// ---- What the server says of it

static Vector3 GetPos(const std::string& text, Vector3 otherwise) {
  // Three numbers are needed though the third is dropped: "10,20,5" gives (10, 20, 0), while
  // "10,20" gives the fallback.
  const auto parts = CommonUtil::ParseToArray<float>(text, ',');
  return parts.size() == 3 ? Vector3(parts[0], parts[1], 0) : otherwise;
}
static std::string LocalTime(int32 second) { return TimeHere(second, GetUIText("mmddhhmm")); }

void SinglePopActivity::Init(const Proto::CS::PopEventInfo& event) {
  // A copy of its own, since the page reads more of the event long after this call.
  info = std::make_shared<Proto::CS::PopEventInfo>(event);
  activityName = GetUIText(event.festival_title());
  image = event.bg_pic();
  smallImage = event.tag_pic();
  tag = event.jump_tab();
  rank = event.order();
  const int32 from = event.start_time(), until = event.end_time();
  // Without both times, or with them out of order, resTime is left as it was, which is empty for a
  // new activity.
  if (from && until && from < until)
    resTime = GetUIText("PopActivityRestTimeText3", {LocalTime(from), LocalTime(until)});
  btnPos = GetPos(event.btn_pos(), {111, -165, 0});
  resTimePos = GetPos(event.time_pos(), {-272, -176, 0});
  // These two fall back on their present values, at first the defaults of the class.
  spinePos = GetPos(event.soulcore_pos(), spinePos);
  upPixPos = GetPos(event.up_pic_pos(), upPixPos);
}

// ---- The page

void PopActivityPage::Fields(FieldList& f) {
  f("pageImage", pageImage)("txUp", txUp)("resTimeLabel", resTimeLabel)("goBtnLabel", goBtnLabel)("goBtn", goBtn);
  f("spineParent", spineParent)("panel", panel);
}

// Shows another activity. Pictures that load for the one before come too late.
void PopActivityPage::UpdateCurrentShowActivity(const Activity& activity) {
  // The figure is only hidden, as it stays with its activity for the next time.
  if (shown_) Show(shown_->goSpine, false);
  // Set before any load starts, because the callbacks ask IsShown, which compares with it.
  shown_ = activity;
  const auto& event = *activity->info;
  const bool hasSoulCore = event.pop_type() == kWithSoulCore;
  SetTxt(resTimeLabel, activity->resTime);
  resTimeLabel->color = hasSoulCore ? Color(77 / 255.0f, 71 / 255.0f, 50 / 255.0f, 1) : Color(1, 1, 1, 1);
  resTimeLabel->object->localPosition = activity->resTimePos;
  goBtn->localPosition = activity->btnPos;
  SetTxt(goBtnLabel, GetUIText(event.btn_des().empty() ? "PopActivityGoBtn" : event.btn_des()));
  // Hidden until ShowUpperImage has the right picture, or the one of the activity before would
  // show.
  Show(txUp, false);
  if (activity->txBg)
    pageImage->mainTexture = activity->txBg;
  else
    LoadPage(activity);
  if (!hasSoulCore) return;
  ShowSpine(activity);
  ShowUpperImage(activity);
}

// With an empty address nothing is loaded and the callback does not run. The page holds on to the
// loader in loaders_, so the callback can use a plain pointer to it and the loader does not have
// to own itself.
void PopActivityPage::LoadImage(const std::string& address, Action<Handle<Texture2D>> then) {
  if (address.empty()) return;
  auto loader = std::make_shared<LoadImageController>();
  loaders_.push_back(loader);
  loader->LoadImage(address, "", address, Action<>(this, [then, loader = loader.get()] { then(loader->Texture); }));
}

// The picture is kept even when another activity is shown by then; only the visible page is left
// alone. This is what lets it be called ahead of time.
void PopActivityPage::LoadPage(const Activity& activity) {
  LoadImage(activity->image, [this, activity](Handle<Texture2D> picture) {
    activity->txBg = picture;
    if (IsShown(activity)) pageImage->mainTexture = picture;
  });
}

void PopActivityPage::ShowUpperImage(const Activity& activity) {
  // Used at once or after a load. It captures its own references, so it still works when this
  // method has long returned.
  auto show = [this, activity] {
    if (!IsShown(activity)) return;
    txUp->mainTexture = activity->txUp;
    txUp->object->localPosition = activity->upPixPos;
    Show(txUp, true);
  };
  std::string address = activity->info->up_pic_path();
  if (activity->txUp || address.empty()) return show();
  // Other languages have a file of their own beside the first: "up_cn.png" becomes "up_en.png".
  // The dot keeps the match to the end of the name.
  if (AppGlobal::GameSetting()->GetSetting("setting.words_language") != 0) address = Replace(address, "_cn.", "_en.");
  LoadImage(address, [activity, show](Handle<Texture2D> picture) {
    activity->txUp = picture;
    show();
  });
}

// ---- A soul core in it

void PopActivityPage::ShowSpine(const Activity& activity) {
  // An earlier visit has already made the figure. Otherwise an id of 0 or one without a row leaves
  // the page without a figure.
  if (activity->goSpine) return Show(activity->goSpine, true);
  const int32 id = activity->info->soulcore_id();
  auto row = id ? DataManager::Instance()->GetSoulcoreInfo(id) : nullptr;
  if (!row) return;
  auto loaded = [this, activity](Shared<ResLoadParams>, Handle<Object> figure) {
    OnSpineLoad(activity, figure.As<SceneObject>());
  };
  ResourceManager::Instance()->LoadResource(GetSpinePrefabRes(*row), ResLoadDelegate(this, loaded));
}

// A figure fades out towards the edges of its page.
static void OnMeshRenderUpdate(Handle<SkeletonAnimation> figure) {
  for (auto& renderer : figure->object->GetAllBelow<Renderer>())
    for (auto& material : renderer->OwnMaterials()) {
      if (!material) continue;
      // The other two fades are switched off first, so that only the coverage fade acts on the
      // material.
      material->EnableKeyword("_Fade", false);
      material->EnableKeyword("IS_MASK_FADE", false);
      material->EnableKeyword("_COVERAGEFADE_ON");
      material->SetVector("_LeftRightUpDown", {2, 0.77f, 1.96f, -0.08f});
      material->SetFloat("_RectFadeWidth", 0.18f);
      material->SetFloat("_StencilRef", 5);
      material->SetFloat("_StencilComp", 3);
    }
}

void PopActivityPage::OnSpineLoad(const Activity& activity, Handle<SceneObject> copyFrom) {
  // Leaving the page and coming back before the figure arrives starts a second load. The first to
  // arrive makes the copy and the later one is dropped.
  if (!copyFrom || activity->goSpine) return;
  auto figure = activity->goSpine = copyFrom->Copy(spineParent);
  figure->localScale = {200, 200, 200};
  figure->localPosition = activity->spinePos;
  // One below the panel: with the panel at 10 the figure is drawn at 9, behind the widgets.
  if (auto renderer = figure->Get<MeshRenderer>()) renderer->sortingOrder = panel->sortingOrder - 1;
  // Set again after each update of the skeleton, since an update can bring in materials without
  // these values.
  if (auto skeleton = figure->Get<SkeletonAnimation>())
    skeleton->OnMeshAndMaterialsUpdated.Add(On<&OnMeshRenderUpdate>());
  // If another activity is shown by now, the copy is kept hidden until ShowSpine wants it.
  Show(figure, IsShown(activity));
}

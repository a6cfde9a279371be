/*
 * Declares the widgets of the event's page and the cell that stands for one part. A cell is both
 * view and store: the screen copies a part's data into it once, and later ranks, paints and opens
 * the part from there.
 */
#pragma once
#include <string>
#include <vector>

#include "engine/render/Renderer.h"
#include "engine/render/Texture.h"
#include "engine/ui/Widgets.h"
#include "features/activities/version/VersionActivityManager.h"
#include "fx/PolygonMesh.h"
#include "ui/UIControlBase.h"

// A part of the event.
class VersionRewardItem final : public Component {
 public:
  Handle<TextureWidget> headIcon;
  Handle<Label> lbActivity, lbState, lbActivityState;
  Handle<SceneObject> spHighlight;

  // From here on the members are data, not widgets. InitCell fills them, so they are left out of
  // Fields.
  std::string id;  // of a soul core, or of a kind of hero
  int32 type = 0;
  // Counts from 1, as HighLightButtonBtn compares it with the place plus one.
  int32 highButtonIdx = 0;
  OpenState state{};
  // Zero stands for no time, and then no period is written.
  int32 startTime = 0, endTime = 0;
  Vector3 soulcorePos, soulcoreScale = Vector3::one;
  void Fields(FieldList& f) override {
    f("headIcon", headIcon)("lbActivity", lbActivity)("lbState", lbState)("lbActivityState", lbActivityState);
    f("spHighlight", spHighlight);
  }
};

class VersionActivityScreenControl final : public UIControlBase {
 public:
  Handle<SceneObject> btnBtnGuShenGongDou, btnGodChallenge, btnExchangeShop, btnDrawCard, btnTurntable, btnPassport;
  // Element i of these two, of buttonHighlightSp and of buttonLabel belongs to the same door.
  std::vector<Handle<SceneObject>> buttonHighlight, buttonHighdark;  // looks of the doors that a part can point to
  std::vector<Handle<Sprite>> buttonHighlightSp;
  std::vector<Handle<Label>> buttonLabel;
  std::vector<Handle<VersionRewardItem>> rewardItems;
  Handle<SceneObject> btnActivityQuest, btnTry, btnBack, btnVideo, btnSoulcoreParent;
  Handle<Label> spBigTitle, lbBigVersionTime, lbTurntableTime, lbTurntableState, lbVersionCurrency, lbBackTitle;
  std::vector<Handle<Texture>> roleHeadIcon;
  std::vector<Handle<SceneObject>> points;  // of the chart
  std::vector<Handle<Label>> lbValues;
  Handle<LineRenderer> lineRenderer;
  Handle<PolygonMesh> chart;

  // What is shown of the chosen part
  Handle<SceneObject> soulCoreParent, goFashion, goFashionRole1, goFashionRole2;
  Handle<Label> lbSoulCoreType;
  Handle<Sprite> spSoulCoreType, spSoulCoreQuality;
  void Fields(FieldList& f) override;
};

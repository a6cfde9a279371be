/*
 * Holds the scene objects that the event screen works on and lists them by name in Fields, after
 * those of its base.
 */
#pragma once
#include "engine/render/Texture.h"
#include "engine/ui/Widgets.h"
#include "features/activities/events/EventPage.h"
#include "ui/UIControlBase.h"
#include "ui/widgets/LeftMenuGeneral.h"

class EventScreenControl final : public UIControlBase {
 public:
  // These serve as templates: the screen adds copies of the offered ones under eventPanelparent.
  std::vector<Handle<EventPage>> EventList;  // the pages that there may be
  Handle<Button> btnBack;
  Handle<LeftMenuGeneral> leftMenu;
  Handle<SceneObject> eventPanelparent;
  Handle<Panel> panelMenuBg;
  Handle<TextureWidget> bgPC;
  Handle<SceneObject> bg;
  Handle<Texture> pcTexture;
  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("EventList", EventList)("btnBack", btnBack)("leftMenu", leftMenu)("eventPanelparent", eventPanelparent);
    // pcTexture may be missing; the screen then leaves the background's texture alone.
    f("panelMenuBg", panelMenuBg)("bgPC", bgPC)("bg", bg)("pcTexture", pcTexture, Optional);
  }
};

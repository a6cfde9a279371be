/*
 * Checks how trees of objects are made from what a component names in Fields, with or without a
 * text that refines them. MakeWidgets works from the type alone, ReadWidgets lays a text over
 * that, Read takes the text as it stands and reports faults, and ReadScene fills a scene that is
 * being loaded. The made trees are templates, so the tests Copy them below a Stage's root before
 * using them. A class named in a text is first made known through ComponentNames::Add or handed
 * over as the wanted type.
 */
#include "engine/template/Templates.h"

#include <gtest/gtest.h>

#include "engine/scene/Layers.h"
#include "engine/scene/Scenes.h"
#include "engine/template/ComponentNames.h"
#include "engine/ui/Stage.h"
#include "lang/Console.h"

namespace test {

// Declared early because the two controls hold handles to each other. RowControl::Fields is
// defined further down, where MailControl is complete.
struct MailControl;
struct RowControl final : Component {
  Handle<Label> lbName;
  Handle<Sprite> spIcon;
  Handle<MailControl> list;
  void Fields(FieldList& f) override;
};

struct MailControl final : Component {
  Handle<Button> btnClose;
  Handle<Label> lbName, lbHint;
  Handle<Grid> grMails;
  Handle<RowControl> mailTemplate;
  Handle<Tween> twIntro;
  Handle<ScrollView> scMails;
  std::vector<Handle<SceneObject>> tabs;
  std::string title = "none";
  float speed = 1;
  void Fields(FieldList& f) override {
    f("btnClose", btnClose)("lbName", lbName)("lbHint", lbHint, Optional)("grMails", grMails);
    // The number behind tabs is how many entries are made when no text names them. Optional fields
    // are left unmade, and nobody complains when they stay empty.
    f("mailTemplate", mailTemplate)("twIntro", twIntro)("scMails", scMails)("tabs", tabs, 3);
    f("title", title, Optional)("speed", speed, Optional);
  }
};

void RowControl::Fields(FieldList& f) { f("lbName", lbName)("spIcon", spIcon)("list", list); }

struct Lift final : Component {
  Handle<SceneObject> door, top;
  std::vector<Vector3> stops;
  // Shared by the class, so the test can read what Awake found without a handle to the Lift. It
  // has to be cleared before a scene is loaded.
  static inline std::string seen;
  // Reads door without a check, as the field isn't optional, and writes one word: a door "door", a
  // top "Floor" and two stops give "doorFloor2".
  void Awake() override { seen += door->name + (top ? top->name : "") + std::to_string(stops.size()); }
  void Fields(FieldList& f) override { f("door", door)("top", top, Optional)("stops", stops, Optional); }
};

}  // namespace test

namespace {

using namespace test;

const ComponentType& Mail() { return ComponentType::Of<MailControl>(); }

TEST(Templates, MakeWhatAControlAsksFor) {
  Stage stage;
  auto screen = Templates::MakeWidgets("MailScreen", Mail())->Copy(stage.root);
  auto control = screen->Get<MailControl>();
  EXPECT_EQ(control->btnClose->object->Path(), "/root/MailScreen(Clone)/(btnClose)/btnClose");
  EXPECT_EQ(control->btnClose->object->layer, Layers::kUI);
  EXPECT_FALSE(control->lbHint);
  EXPECT_EQ(control->tabs.size(), 3u);
  // The tween is made switched off, so that the screen doesn't play it before somebody calls
  // PlayForward.
  EXPECT_FALSE(control->twIntro->Enabled());
  EXPECT_TRUE(control->scMails->GetPanel());
  // The row is a pattern for copies and stays off, so a copy has to be switched on after it has
  // been filled.
  EXPECT_FALSE(control->mailTemplate->object->ActiveSelf());
  EXPECT_NE(control->mailTemplate->lbName, control->lbName);
  // The row's field list is bound to the control around it; no second MailControl is made for it.
  EXPECT_EQ(control->mailTemplate->list, control);

  // A list is filled, the button clicked, the screen closes.
  for (int i = 0; i < 2; i++) {
    auto row = control->mailTemplate->object->Copy(control->grMails->object);
    row->Get<RowControl>()->lbName->SetText("mail");
    row->SetActive(true);
  }
  control->grMails->Reposition();
  auto rows = control->grMails->GetChildList();
  std::string names;
  for (auto& row : rows) names += row->name + " ";
  ASSERT_EQ(rows.size(), 2u) << names;
  EXPECT_GT(rows[1]->localPosition.x, rows[0]->localPosition.x + 40);
  // From here a chain runs by itself: the click starts the tween, the tween's end destroys the
  // screen.
  EventListener::Of(control->btnClose->object)->onClick.Add([&](Handle<SceneObject>) {
    control->twIntro->PlayForward();
  });
  control->twIntro->onFinished.Add([&] { Destroy(screen); });
  EXPECT_TRUE(EventCamera::Click(control->btnClose->object));
  // A little over a second, in which the tween must have run through and the Destroy asked for at
  // its end been carried out.
  World::AdvanceFor(1.02f);
  EXPECT_FALSE(screen);
}

TEST(Templates, AreRefinedByText) {
  Stage stage;
  // Indentation says what belongs to what. A name with a slash makes an object, a bare name a
  // component on it, and a name with a colon sets a value of the object or component above. What
  // the type asks for and the text leaves out is still added, such as the Button and the collider
  // on btnClose.
  auto screen = Templates::ReadWidgets(R"(
# The mail box.
MailScreen/
  test::MailControl
    title: Mail: [ff0000]new[-]\n!
    tabs: top/inbox, top/outbox
  top/
    position: 100 -20
    scale: 2 2 1
    inbox/
    outbox/
      active: false
    btnClose/
      Sprite
        color: 1 0.5 0
        width: 80
        pivot: TopLeft
        leftAnchor: top 0.5 -10
        topAnchor:
          target: .
          absolute: 7
  mailTemplate/
    lbName/
      position: 5 5
)",
                                       "mail.txt", &Mail())
                    ->Copy(stage.root);
  auto control = screen->Get<MailControl>();
  // The text names the control and the call asks for it too, yet there must be one and not two.
  EXPECT_EQ(screen->GetAll<MailControl>().size(), 1u);
  // The value begins after the first colon and may hold more of them. The backslash and n stand in
  // the raw text as two characters and become a line break.
  EXPECT_EQ(control->title, "Mail: [ff0000]new[-]\n!");
  // The two paths replace the three tabs that would be made without them.
  EXPECT_EQ(control->tabs.size(), 2u);
  EXPECT_EQ(control->tabs[1]->name, "outbox");
  EXPECT_FALSE(control->tabs[1]->ActiveSelf());

  auto close = control->btnClose->object;
  // Parts that a value leaves out get defaults: z is 0 here, and alpha is 1 for the colour below.
  EXPECT_EQ(close->Parent()->localPosition, Vector3(100, -20));
  auto sprite = close->Get<Sprite>();
  EXPECT_EQ(sprite->color, (Color{1, 0.5f, 0, 1}));
  EXPECT_EQ(sprite->pivot, Pivot::TopLeft);
  // A name is looked up from the control and found as the object top, while a single dot means the
  // control's own object.
  EXPECT_EQ(sprite->leftAnchor.target, close->Parent());
  EXPECT_EQ(sprite->leftAnchor.absolute, -10);
  EXPECT_EQ(sprite->topAnchor.target, screen);
  EXPECT_TRUE(close->Get<BoxCollider>());

  // Equal names: each control takes its own.
  EXPECT_EQ(control->mailTemplate->lbName->object->localPosition, Vector3(5, 5));
  EXPECT_NE(control->lbName, control->mailTemplate->lbName);
}

// A picture with a name keeps no finger from what lies below it, unless somebody listens to it.
TEST(Templates, NamedThingsAreTouchedWhileSomebodyListens) {
  ComponentNames::Add<RowControl>();
  Stage stage;
  // Lies at depth 0 under the row's icon, which has depth 1, so the icon would win if it took
  // touches.
  auto button = stage.Box("button", {}, 100, 100);
  auto row = Templates::ReadWidgets("Row/\n  test::RowControl\n  spIcon/\n    Sprite\n      depth: 1\n      width: 80", "row.txt",
                                    &ComponentType::Of<RowControl>())
                 ->Copy(stage.root);
  // The middle of the Stage's display, where button and icon overlap.
  const Vector2 center(640, 320);
  EXPECT_EQ(EventCamera::Pick(center), button);
  auto icon = row->Get<RowControl>()->spIcon->object;
  EventListener::Of(icon)->onClick.Add([](auto) {});
  EXPECT_EQ(EventCamera::Pick(center), icon);
}

TEST(Templates, NameFileLineAndFieldOfAFault) {
  ComponentNames::Add<MailControl>();
  struct Case {
    const char* text;
    // Begins with a line number, counted from 1 with empty lines included. A wrong layer and a
    // field that isn't set are reported at the line of their object or component.
    const char* fault;
  };
  for (auto [text, fault] : {
           Case{"Mail/\n  test::MailControl\n    btnClos: x", "3: no field is called \"btnClos\""},
           Case{"Mail/\n  active: false\n    Sprite", "3: it stands too far to the right"},
           Case{"Mail/\n  test::MailControl\n    btnClose: top/x",
                "3: btnClose: there is nothing fitting called \"top/x\""},
           Case{"Mail/\n  test::MailControl\n    speed: fast", "3: speed: \"fast\" is no number"},
           Case{"Mail/\n\n  MialControl", "3: there is no class of components called MialControl"},
           Case{"Mail/\n  layer: Ui", "1: there is no layer \"Ui\""},
           Case{"Mail/\n  Grid\n    pivot: Middle", "3: pivot: \"Middle\""},
           Case{"Mail", "1: the name of an object ends with a slash"},
           Case{"Mail/\n  test::MailControl", "2: mailTemplate is not set"},
       }) {
    try {
      Templates::Read(text, "mail.txt");
      // Reached when Read accepts a text that it should refuse; a refusal leaves through the
      // exception.
      ADD_FAILURE() << text;
    } catch (const Abandon& failure) {
      EXPECT_TRUE(std::string(failure.what()).starts_with(std::string("mail.txt:") + fault)) << failure.what();
    }
  }
}

TEST(Templates, FillScenes) {
  ComponentNames::Add<Lift>();
  Lift::seen.clear();
  Scenes::source = [](const std::string& name) {
    // Here /Floor is a path from the top of the scene, while door isn't given at all and is found
    // by the field's name, two levels below the Lift.
    Templates::ReadScene(R"(
Floor/
  layer: Floor
  BoxCollider
    size: 10 1 10
Tower/
  test::Lift
    top: /Floor
    stops: 0 0 0, 0 5 0
  shaft/
    door/
      tag: exit
)",
                         name);
    return true;
  };
  Scenes::Load("level");
  // The load is carried out in this frame, so the source may be taken away after it and not
  // before.
  World::Advance(0.02f);
  Scenes::source = nullptr;
  EXPECT_EQ(Lift::seen, "doorFloor2");
  EXPECT_EQ(Scenes::FindWithTag("exit")->Path(), "/Tower/shaft/door");
  EXPECT_EQ(Scenes::Find("/Floor")->layer, Layers::Find("Floor"));
}

}  // namespace

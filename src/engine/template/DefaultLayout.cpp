/*
 * Finds places for the widgets of a control that no text has laid out. Arrange treats either a
 * whole screen or, where positions are given, only the cards in it. PartsOf turns the control's
 * fields into parts, RoleOf judges each by its components and its name, and the placing functions
 * then Take parts of certain roles and Cut strips off the area that is left. Order matters: a part
 * goes to the first function that takes it, and what is placed later gets the remaining space.
 * Rects count from the middle of the parent, with y upwards.
 */
#include "engine/template/DefaultLayout.h"

#include "engine/physics/Collider.h"
#include "engine/template/Wiring.h"
#include "engine/ui/Widgets.h"
#include "lang/Text.h"

namespace {

constexpr float kWidth = 1422, kHeight = 640;  // of the display, units
constexpr float kBeyond = 200;                 // displays of another shape see more
constexpr Color kText{0.95f, 0.91f, 0.82f, 1}, kFaint{0.62f, 0.70f, 0.76f, 1}, kDark{0.20f, 0.13f, 0.05f, 1};

// Decides which placing function takes a part. Group is the fallback: such objects only hold
// others and are put back to the middle.
enum class Role {
  Shade,
  Title,
  Close,
  Back,
  Help,
  Tab,
  Scroll,
  List,
  Row,
  Panel,
  Action,
  Icon,
  Text,
  Bar,
  Input,
  Switch,
  Mark,
  Group
};

// One field of a control with the objects it refers to. For btnClaimAll, words is btnclaimall and
// stem is claimall. isTaken means that a function has claimed the part or that it goes along with
// another one, as caption or twin.
struct Part {
  std::string name, words;      // as it is called; in small letters
  std::string stem;             // without what says its kind
  Handle<SceneObject> caption;  // a label that belongs onto this button
  Handle<SceneObject> twin;     // stands where this one does
  Role role;
  std::vector<Handle<SceneObject>> objects;
  Handle<Component> control;  // of its own
  bool isTaken = false, isMain = false;
};

// Finds pieces of words, too, and expects text in small letters: tab is also found in table, which
// RoleOf has to exclude.
bool Mentions(const std::string& text, std::initializer_list<const char*> words) {
  return std::any_of(words.begin(), words.end(),
                     [&](const char* word) { return text.find(word) != std::string::npos; });
}

bool IsMain(const std::string& name);  // whether a button does what its screen is for
void ArrangeCell(Component& control, float size);
void ArrangeCard(Component& control, Rect area);

// "btnClaimAll" reads "Claim All".
std::string Readable(std::string name) {
  static constexpr const char* kPrefixes[] = {"lbbtn", "btn",  "lbl", "lab",    "lb", "spr",   "sp",       "go",
                                              "tex",   "grid", "gr",  "toggle", "tg", "input", "template", "item"};
  // Prefixes come off one after another, each only before a capital or an underscore: goBtn_close
  // becomes Btn_close, then close, and reads Close. A name like good keeps its go.
  for (bool isFound = true; std::exchange(isFound, false);)
    for (std::string prefix : kPrefixes)
      if (name.size() > prefix.size() && Lower(name.substr(0, prefix.size())) == prefix &&
          (std::isupper(name[prefix.size()]) || name[prefix.size()] == '_')) {
        name = name.substr(prefix.size() + (name[prefix.size()] == '_'));
        isFound = true;
        break;
      }
  std::string text;
  for (size_t i = 0; i < name.size(); i++) {
    if (name[i] == '_') continue;
    // Capitals in a row stay together: buyVIPCard reads Buy VIPCard.
    if (i && std::isupper(name[i]) && !std::isupper(name[i - 1])) text += ' ';
    text += text.empty() ? static_cast<char>(std::toupper(name[i])) : name[i];
  }
  return text;
}

Handle<Component> OwnControl(const SceneObject& object) {
  for (Component* component : object.Components())
    if (Wiring::IsControl(component->Type())) return component;
  return nullptr;
}

Role RoleOf(const Part& part) {
  auto& words = part.words;
  // The first object stands for the whole list; PartsOf makes sure that there is one. The first
  // test that fits decides, so moving one changes roles: a label called lbSelectTitle is a mark,
  // not a title.
  SceneObject& object = *part.objects[0];
  bool isButton = object.Get<Button>() || words.starts_with("btn");
  if (object.Get<ScrollView>()) return Role::Scroll;
  if (object.Get<Arranger>()) return Role::List;
  // Buttons are left out: btnSelect is there to be pressed and becomes an action, while goSelect
  // only shows a state.
  if (!isButton && Mentions(words, {"redpoint", "reddot", "goeff", "effect", "select", "choos", "chose", "golock",
                                    "splock", "gonew", "startmark", "light"}))
    return Role::Mark;
  if (Mentions(words, {"mask", "fitscreen", "fitfull", "sprback", "bgtexture"}) || words == "spbg" || words == "gobg" ||
      words == "bg")
    return Role::Shade;
  if (Mentions(words, {"tab"}) && !Mentions(words, {"table"})) return Role::Tab;
  if (part.control && Mentions(words, {"templ", "prefab"})) return Role::Row;
  // A control with up to five fields is small enough for ArrangeCell to draw it as an icon; a
  // larger one gets an area of its own.
  if (part.control) return FieldsOf(*part.control).size() <= 5 ? Role::Icon : Role::Panel;
  if (Mentions(words, {"helper"})) return Role::Help;
  if (Mentions(words, {"close", "exit"})) return Role::Close;
  if (isButton && Mentions(words, {"back", "return"})) return Role::Back;
  if (object.Get<InputField>()) return Role::Input;
  if (object.Get<Slider>()) return Role::Bar;
  if (object.Get<Toggle>()) return part.objects.size() > 1 ? Role::Tab : Role::Switch;
  if (isButton) return Role::Action;
  if (object.Get<Label>()) return Mentions(words, {"title"}) ? Role::Title : Role::Text;
  if (Mentions(words, {"templ", "prefab"})) return Role::Row;
  if (object.Get<Sprite>() && (words.starts_with("sp") || Mentions(words, {"icon", "pic", "head"}))) return Role::Icon;
  if (object.Get<TextureWidget>()) return Role::Icon;
  return Role::Group;
}

bool IsHolder(const SceneObject& object) { return object.name.starts_with('('); }

// Below the control in a holder of its own: no text has placed it.
bool IsMade(const SceneObject& object, const SceneObject& top) {
  bool isHeld = false;
  for (const SceneObject* above = object.Parent().Get(); above; above = above->Parent().Get()) {
    if (above == &top) return isHeld;
    isHeld = isHeld || IsHolder(*above);
  }
  return false;
}

std::vector<Part> PartsOf(Component& control) {
  std::vector<Part> parts;
  // A field may refer to a component or to an object; both lead to the object that gets placed,
  // and an empty reference leads to null.
  auto objectOf = [](Object* object) -> Handle<SceneObject> {
    if (auto* component = dynamic_cast<Component*>(object)) return component->object;
    return dynamic_cast<SceneObject*>(object);
  };
  for (auto& field : FieldsOf(control)) {
    Part part;
    part.name = field.name;
    part.words = Lower(field.name);
    part.role = Role::Group;
    if (field.type.kind == FieldType::Reference) {
      if (auto object = objectOf(field.type.get(field.value))) part.objects.push_back(object);
    } else if (field.type.kind == FieldType::List && field.type.item->kind == FieldType::Reference) {
      for (size_t i = 0; i < field.type.size(field.value); i++)
        if (auto object = objectOf(field.type.item->get(field.type.at(field.value, i)))) part.objects.push_back(object);
    }
    // From here on each part has an object, so the others may use objects[0] unchecked. If a text
    // has placed the first object, the field makes no part.
    if (part.objects.empty() || !IsMade(*part.objects[0], *control.object)) continue;
    if (part.objects.size() > 1 || field.type.kind == FieldType::List) {
      // The parent of the list goes to the middle, and so does its holder; positions given to the
      // objects then count from there.
      SceneObject& list = *part.objects[0]->Parent();
      list.localPosition = {};
      if (list.Parent() && IsHolder(*list.Parent())) list.Parent()->localPosition = {};
    }
    part.control = OwnControl(*part.objects[0]);
    part.role = RoleOf(part);
    part.stem = Lower(Replace(Readable(part.name), " ", ""));
    parts.push_back(std::move(part));
  }
  // Only the first button that fits is marked, so that one stands out. IsMain gets the name as
  // written, for it finds the words by their capitals.
  auto main = std::find_if(parts.begin(), parts.end(),
                           [](auto& part) { return part.role == Role::Action && IsMain(part.name); });
  if (main != parts.end()) main->isMain = true;
  // btnSure and lbSure are one thing; labels that only say that they belong to buttons go with them in their order.
  for (bool isByName : {true, false})
    for (auto& label : parts)
      for (auto& button : parts) {
        bool isText = (label.role == Role::Text || label.role == Role::Title) && !label.isTaken;
        // lbBtn1 shares no stem with btnSell, so the first pass leaves it; the second gives it to
        // the first single button that has no caption yet. Matches by name go first, or such a
        // label could take the place of lbSell.
        bool isMeant = isByName ? label.stem == button.stem : Mentions(label.words, {"btn"});
        if (!isText || !isMeant || button.role != Role::Action || button.caption || button.objects.size() > 1) continue;
        button.caption = label.objects[0];
        label.isTaken = true;
      }
  // Pictures that only differ by a number stand for each other: one place is enough.
  for (size_t i = 1; i < parts.size(); i++) {
    auto bare = [](const Part& part) { return part.words.substr(0, part.words.find_last_not_of("0123456789") + 1); };
    Part &before = parts[i - 1], &part = parts[i];
    if (part.role != Role::Icon || before.role != Role::Icon || part.control || bare(part) == part.words) continue;
    if (bare(part) != bare(before) || part.objects.size() != 1) continue;
    part.isTaken = true;
    // texIcon1, texIcon2 and texIcon3 all end up on the first: the third takes over the twin of
    // the second. PutTwins puts them there once the first has its place.
    part.twin = before.twin ? before.twin : before.objects[0];
  }
  return parts;
}

// --- placing ---

SceneObject& Holder(SceneObject& object) {
  auto parent = object.Parent();
  return parent && IsHolder(*parent) ? *parent : object;
}

// Widgets are placed by their middle: a rect {10, 20, 100, 40} puts the object at (60, 40). A
// picture that the sprite already has stays, and a box collider gets the size of what is seen.
void Put(SceneObject& object, Rect rect, const char* picture = nullptr, int32 depth = 10) {
  Vector2 middle = rect.Center();
  Holder(object).localPosition = {middle.x, middle.y};
  if (&Holder(object) != &object) object.localPosition = {};
  auto widget = object.Get<Widget>();
  if (!widget) return;
  widget->pivot = Pivot::Center;
  widget->depth = depth;
  if (auto sprite = object.Get<Sprite>(); sprite && picture && sprite->spriteName.empty()) sprite->spriteName = picture;
  widget->SetSize(ToInt(rect.width), ToInt(rect.height));
  if (auto box = object.Get<BoxCollider>()) box->size = {rect.width, rect.height, 0};
}

Handle<Label> Write(SceneObject& object, const std::string& text, int32 size, Color color, Alignment alignment,
                    int32 depth = 20) {
  auto label = object.Get<Label>();
  // Null tells the caller that something other than a label holds this place. Callers that go on
  // with -> have made sure of a label before.
  if (!label) return nullptr;
  label->SetFontSize(size);
  label->SetOverflow(Overflow::ShrinkContent);
  label->alignment = alignment;
  label->color = color;
  label->depth = depth;
  if (label->Text().empty()) label->SetText(text);
  return label;
}

// The rect counts from the middle of the object, so callers that want to fill it start at minus
// half of its width and height.
Handle<Label> Caption(SceneObject& object, const std::string& text, Rect local, int32 size, Color color,
                      Alignment alignment = Alignment::Center, int32 depth = 20) {
  auto child = SceneObject::Create("caption", &object);
  child->layer = object.layer;
  child->Add<Label>();
  Put(*child, local, nullptr, depth);
  return Write(*child, text, size, color, alignment, depth);
}

SceneObject& AddPlate(SceneObject& top, const char* name, Rect rect, const char* picture, int32 depth) {
  auto plate = SceneObject::Create(name, &top);
  plate->layer = top.layer;
  plate->Add<Sprite>()->spriteName = picture;
  Put(*plate, rect, picture, depth);
  return *plate;
}

// Y points up, so the top strip ends at y + height. Cutting 10 off the top of {0, 0, 100, 50}
// returns {0, 40, 100, 10} and leaves {0, 0, 100, 40}. Some callers drop the result and only want
// the space gone.
Rect Cut(Rect& area, char side, float size) {  // a strip off one side
  Rect strip = area;
  if (side == 't' || side == 'b') {
    strip.height = size;
    if (side == 't') strip.y = area.y + area.height - size;
    if (side == 'b') area.y += size;
    area.height -= size;
  } else {
    strip.width = size;
    if (side == 'r') strip.x = area.x + area.width - size;
    if (side == 'l') area.x += size;
    area.width -= size;
  }
  return strip;
}
Rect Inset(Rect r, float by) { return {r.x + by, r.y + by, r.width - 2 * by, r.height - 2 * by}; }

bool IsMain(const std::string& name) {
  // Blanks around the name make these whole words: btnGo is found, btnGold isn't.
  std::string words = " " + Lower(Readable(name)) + " ";
  return Mentions(words, {" buy ", " sure ", " yes ", " ok ", " start ", " go ", " claim ", " get ", " upgrade ",
                          " equip ", " use ", " send ", " reward "});
}

void PutButton(Part& part, SceneObject& object, Rect rect) {
  // Minus needs a narrow place, as in the stepper with its 44 units; a wide button with sub in its
  // name, such as btnSubmit, keeps its words.
  const char* look = Mentions(part.words, {"add"})                             ? "plus"
                     : Mentions(part.words, {"del", "sub"}) && rect.width < 60 ? "minus"
                     : part.isMain                                             ? "main"
                                                                               : "button";
  Put(object, rect, look, 10);
  if (std::string_view(look) == "plus" || std::string_view(look) == "minus") return;
  Rect inside{-rect.width / 2 + 6, -rect.height / 2, rect.width - 12, rect.height};
  Color color = part.isMain ? kDark : kText;
  if (part.caption) {
    // Below the button, the label moves and is hidden along with it.
    Holder(*part.caption).SetParent(&object, false);
    Put(*part.caption, inside, nullptr, 20);
    // Otherwise the label could catch touches meant for the button.
    if (auto box = part.caption->Get<Collider>()) box->SetEnabled(false);
    Write(*part.caption, Readable(part.name), 18, color, Alignment::Center)->fontStyle = FontStyle::Bold;
  } else if (!object.GetBelow<Label>(true)) {
    Caption(object, Readable(part.name), inside, 18, color)->fontStyle = FontStyle::Bold;
  }
}

bool IsLong(const Part& part) {
  // Such names promise more than one line of text. Bars and inputs are kept out whatever they are
  // called, as they need a row in PutDetails.
  return part.role != Role::Bar && part.role != Role::Input &&
         Mentions(part.words, {"desc", "content", "info", "tips", "from"});
}

void PutField(SceneObject& object, Rect rect) {
  Put(object, rect, "field", 10);
  auto field = object.Get<InputField>();
  if (!field || field->label) return;
  field->label = Caption(object, "", {-rect.width / 2 + 10, -rect.height / 2, rect.width - 20, rect.height}, 18, kText,
                         Alignment::Center);
}

// Comes last in ArrangeCard and ArrangeScreen, since it copies place and size from a widget that
// must have been placed before. Where that object has no widget, its twins are left alone.
void PutTwins(const std::vector<Part>& parts) {
  for (auto& part : parts) {
    auto widget = part.twin ? part.twin->Get<Widget>() : nullptr;
    if (!widget) continue;
    Vector3 middle = Holder(*part.twin).localPosition;
    auto width = static_cast<float>(widget->Width()), height = static_cast<float>(widget->Height());
    Put(*part.objects[0], {middle.x - width / 2, middle.y - height / 2, width, height}, part.name.c_str(), 10);
  }
}

// Rows of what there is to read and to set, under each other.
void PutDetails(SceneObject& top, std::vector<Part*> parts, Rect area) {
  if (parts.empty()) return;
  std::vector<Part*> icons;
  // The condition also collects: an icon is noted in icons and leaves parts, and both keep their
  // order.
  std::erase_if(parts, [&](Part* part) { return part->role == Role::Icon ? icons.push_back(part), true : false; });
  if (!icons.empty()) {
    std::stable_sort(icons.begin(), icons.end(), [](Part* a, Part* b) { return !a->control < !b->control; });
    if (icons[0]->control) std::stable_sort(icons.begin() + 1, icons.end(), [](Part*, Part*) { return false; });
    // One icon may be 104 wide, several 72, and less if the row is narrow: four in 240 units get
    // 240 / 4 - 8 = 52 each.
    float size = std::min(icons.size() == 1 ? 104.0f : 72.0f, area.width / static_cast<float>(icons.size()) - 8);
    Rect row = Cut(area, 't', size + 14);
    float x = row.x;
    for (Part* part : icons) {
      for (auto& object : part->objects) {
        Put(*object, {x, row.y + 14, size, size}, part->name.c_str(), 10);
        if (part->control) ArrangeCell(*part->control, size);
      }
      // An icon with a control needs room for the name that ArrangeCell writes beside it, 14 away
      // and 190 wide. The step comes after the inner loop, so objects of one part share a place.
      x += size + (part->control ? 220.0f : 10.0f);
    }
  }
  std::vector<Part*> longs;
  std::erase_if(parts, [&](Part* part) { return IsLong(*part) ? longs.push_back(part), true : false; });
  if (!parts.empty()) {
    // A row wants 28 units, and long texts keep 60 back: with them, 200 units still hold five
    // parts in one column, 140 against 140, while a sixth makes it two. More than nine get two in
    // any case.
    size_t columns =
        static_cast<float>(parts.size()) * 28 > area.height - (longs.empty() ? 0.0f : 60.0f) || parts.size() > 9 ? 2
                                                                                                                 : 1;
    size_t rows = (parts.size() + columns - 1) / columns;
    float height = Maths::Clamp(area.height / static_cast<float>(rows), 22.0f, 36.0f),
          width = area.width / static_cast<float>(columns);
    Rect block = Cut(area, 't', height * static_cast<float>(rows));
    for (size_t i = 0; i < parts.size(); i++) {
      Part& part = *parts[i];
      SceneObject& object = *part.objects[0];
      // Filled column by column from the top: seven parts in two columns make four rows, and part
      // 5 comes to column 1, row 1, all counted from 0.
      Rect row{block.x + width * static_cast<float>(i / rows),
               block.y + block.height - height * static_cast<float>(i % rows + 1), width - (columns > 1 ? 24.0f : 0),
               height - 5};
      int32 size = ToInt(Maths::Clamp(height * 0.5f, 12.0f, 18.0f));
      if (part.role == Role::Bar) {
        Rect bar{row.x, row.Center().y - 6, row.width, 12};
        Put(object, bar, "bar", 9);
        auto slider = object.Get<Slider>();
        if (slider && !slider->foreground) {
          auto fill = SceneObject::Create("foreground", &object);
          fill->layer = object.layer;
          auto sprite = fill->Add<Sprite>();
          Put(*fill, {-bar.width / 2 + 2, -4, bar.width - 4, 8}, "barFill", 10);
          sprite->isFilled = true;
          slider->foreground = sprite;
        }
        continue;
      }
      // Counted within the column, so that the stripes of both columns are level.
      if (i % rows % 2 == 0) AddPlate(top, "stripe", {row.x - 6, row.y - 2, row.width + 12, height}, "stripe", 4);
      auto caption = SceneObject::Create("caption", &top);
      caption->layer = top.layer;
      caption->Add<Label>();
      Put(*caption, {row.x, row.y, row.width * 0.55f, row.height}, nullptr, 20);
      Write(*caption, Readable(part.name), size, kFaint, Alignment::Left);
      Put(object, {row.x + row.width * 0.55f, row.y, row.width * 0.45f, row.height},
          part.role == Role::Input ? "field" : nullptr, 20);
      Write(object, "–", size, kText, Alignment::Right);
    }
  }
  Cut(area, 't', 8);
  // The long texts share equally what is left, each at least 20 high; the inner max keeps an empty
  // list from dividing by zero.
  float each = std::max(area.height / static_cast<float>(std::max<size_t>(longs.size(), 1)), 20.0f);
  for (Part* part : longs) {
    Put(*part->objects[0], Cut(area, 't', each), nullptr, 20);
    auto label = Write(*part->objects[0], Readable(part->name), 16, kText, Alignment::Left);
    if (!label) continue;  // another widget holds this place
    label->SetOverflow(Overflow::ClampContent);
    label->SetSpacingY(4);
    SceneObject& object = *part->objects[0];  // text begins at the top
    // Put has placed the middle, so the object moves to the corner that becomes its pivot: a label
    // of 300 by 80 goes 150 left and 40 up.
    object.localPosition += Vector3(-static_cast<float>(label->Width()) / 2, static_cast<float>(label->Height()) / 2);
    label->pivot = Pivot::TopLeft;
  }
}

// Hands a part to one caller only, in the order of the fields. The pointers lead into parts, so
// nothing may be added to it while they are in use.
std::vector<Part*> Take(std::vector<Part>& parts, std::initializer_list<Role> roles) {
  std::vector<Part*> taken;
  for (auto& part : parts)
    if (!part.isTaken && Has(roles, part.role)) {
      part.isTaken = true;
      taken.push_back(&part);
    }
  return taken;
}

// Marks belong to the part whose name begins alike, else to the whole.
void PutMarks(std::vector<Part>& parts, Rect area) {
  for (Part* mark : Take(parts, {Role::Mark})) {
    SceneObject& object = *mark->objects[0];
    bool isDot = Mentions(mark->words, {"red"});
    // In {0, 0, 100, 50} the dot lies at {86, 36, 16, 16} and sticks out two units at the corner.
    // Other marks cover the whole area and two units around it.
    Put(object, isDot ? Rect{area.x + area.width - 14, area.y + area.height - 14, 16, 16} : Inset(area, -2),
        isDot                             ? "dot"
        : Mentions(mark->words, {"lock"}) ? "lock"
                                          : "",
        30);
    // Hidden at first; a mark shows only once something switches it on.
    object.SetActive(false);
  }
  for (Part* group : Take(parts, {Role::Group}))
    for (auto& object : group->objects) {  // holds others; must not take their touches
      if (auto box = object->Get<Collider>()) box->SetEnabled(false);
      Holder(*object).localPosition = {};
    }
}

// Numbers and names on a picture.
void ArrangeCell(Component& control, float size) {
  auto parts = PartsOf(control);
  for (auto& part : parts) {
    SceneObject& object = *part.objects[0];
    if (auto box = object.Get<Collider>()) box->SetEnabled(false);
    if (!object.Get<Label>()) {
      Put(object, {-size / 2, -size / 2, size, size}, part.role == Role::Icon ? part.name.c_str() : "", 11);
    } else if (Mentions(part.words, {"num", "count"})) {
      // At size 72 the number stands at the lower right in {-32, -32, 62, 20}; the name below
      // begins 14 units to the right of the picture.
      Put(object, {-size / 2 + 4, -size / 2 + 4, size - 10, 20}, nullptr, 20);
      Write(object, "x 1", 15, kText, Alignment::Right)->effect = LabelEffect::Outline;
    } else {
      Put(object, {size / 2 + 14, size / 2 - 34, 190, 30}, nullptr, 20);
      Write(object, Readable(part.name), 21, kText, Alignment::Left)->fontStyle = FontStyle::Bold;
    }
  }
}

// A list scrolls behind the edges of its area and has rows of one size.
void PutList(std::vector<Part>& parts, Rect area) {
  auto scrolls = Take(parts, {Role::Scroll}), lists = Take(parts, {Role::List}), rows = Take(parts, {Role::Row});
  Handle<SceneObject> view = scrolls.empty() ? nullptr : scrolls[0]->objects[0];
  float width = area.width - 16, height = 84;
  for (size_t i = 1; i < scrolls.size(); i++) Put(*scrolls[i]->objects[0], area);
  if (view) {
    Put(*view, area);
    auto panel = view->Get<Panel>();
    panel->isClipping = true;
    panel->clipRegion = {0, 0, area.width, area.height};
    panel->depth = 1;
    view->Get<ScrollView>()->movement = Movement::Vertical;
  }
  // The first list goes into the view, so it takes no column: a view and three lists leave two
  // columns of half the width.
  size_t loose = lists.size() - (view && !lists.empty() ? 1 : 0);
  float part = area.width / static_cast<float>(std::max<size_t>(loose, 1)), left = area.x;
  if (!view && !lists.empty()) width = part - 16;
  for (auto* list : lists) {
    SceneObject& object = *list->objects[0];
    if (view && list == lists[0]) {
      Holder(object).SetParent(view, false);
      Holder(object).localPosition = {};
      object.localPosition = {0, area.height / 2 - 4 - height / 2};  // the first row's middle
    } else {
      Put(object, {left + part / 2, area.y + area.height - 8 - height / 2, 0, 0});
      left += part;
    }
    if (auto grid = object.Get<Grid>()) {
      grid->cellWidth = width;
      grid->cellHeight = height + 6;
      grid->maxPerLine = 1;
      grid->pivot = Pivot::TopLeft;
    }
  }
  for (auto* row : rows) {
    SceneObject& object = *row->objects[0];
    // The row serves as a template: it is hidden and sits at zero below the first list.
    object.SetActive(false);
    if (!lists.empty()) Holder(object).SetParent(lists[0]->objects[0], false);
    Holder(object).localPosition = object.localPosition = {};
    // Without a widget, nothing could take the size and the card picture from Put.
    if (!object.Get<Widget>()) object.Add<Sprite>();
    Put(object, {0, 0, width, height}, "card", 2);
    if (row->control) ArrangeCard(*row->control, {-width / 2, -height / 2, width, height});
  }
}

void PutRow(std::vector<Part>& parts, Rect area, Rect inside) {
  // Pictures from the left and buttons from the right go first, for the texts get what remains
  // between them. In an inside 68 high, a picture takes a strip of 76 and is 72 by 64.
  for (Part* icon : Take(parts, {Role::Icon, Role::Panel}))
    for (auto& object : icon->objects) {
      Put(*object, Inset(Cut(inside, 'l', inside.height + 8), 2), icon->name.c_str(), 10);
      inside.x += 4, inside.width -= 4;
    }
  for (Part* part : Take(parts, {Role::Action, Role::Switch, Role::Close, Role::Back}))
    for (auto& object : part->objects) {
      if (Mentions(part->words, {"click", "btnitem"})) {  // the whole row
        Put(*object, area, "", 4);
        continue;
      }
      Rect place = Cut(inside, 'r', 124);
      PutButton(*part, *object, {place.x + 8, place.Center().y - 20, 112, 40});
    }
  auto texts = Take(parts, {Role::Title, Role::Text, Role::Bar});
  if (texts.empty()) return;
  // The first text is the heading: alone it has the full height, otherwise the upper half, and the
  // others stand side by side below.
  float first = texts.size() == 1 ? inside.height : inside.height * 0.5f;
  Put(*texts[0]->objects[0], Cut(inside, 't', first), nullptr, 20);
  if (auto label = Write(*texts[0]->objects[0], Readable(texts[0]->name), 19, kText, Alignment::Left))
    label->fontStyle = FontStyle::Bold;
  float width = inside.width / static_cast<float>(std::max<size_t>(texts.size() - 1, 1));
  for (size_t i = 1; i < texts.size(); i++) {
    Put(*texts[i]->objects[0], {inside.x + width * static_cast<float>(i - 1), inside.y, width - 8, inside.height},
        nullptr, 20);
    Write(*texts[i]->objects[0], Readable(texts[i]->name), 15, kFaint, Alignment::Left);
  }
}

// Lists of one length are columns of a table: the first of each belong together.
void PutParallel(SceneObject& top, std::vector<Part>& parts, size_t count, Rect area) {
  // Seven entries make two columns of four rows, with the last place empty; up to five stay in one
  // column.
  size_t columns = count > 5 ? 2 : 1, rows = (count + columns - 1) / columns;
  float width = area.width / static_cast<float>(columns),
        height = std::min(90.0f, area.height / static_cast<float>(rows));
  for (size_t i = 0; i < count; i++) {
    std::vector<Part> own;
    for (auto& part : parts)
      if (!part.isTaken && part.objects.size() == count && part.role != Role::Tab) {
        own.push_back(part);
        // own holds copies cut down to entry i, so what PutMarks and PutRow take there doesn't
        // show in parts; the last loop marks the originals. isMain is cleared, or the same button
        // would stand out on every card.
        own.back().objects = {part.objects[i]};
        own.back().isMain = false;
      }
    Rect card{area.x + width * static_cast<float>(i / rows),
              area.y + area.height - height * static_cast<float>(i % rows + 1), width - 8, height - 6};
    AddPlate(top, "card", card, "card", 3);
    PutMarks(own, card);
    PutRow(own, card, Inset(card, 8));
  }
  for (auto& part : parts)
    if (part.objects.size() == count && part.role != Role::Tab) part.isTaken = true;
}

void ArrangeCard(Component& control, Rect area) {
  auto parts = PartsOf(control);
  PutMarks(parts, area);
  for (Part* shade : Take(parts, {Role::Shade}))
    for (auto& object : shade->objects) Put(*object, area, "card", 3);
  // Below 130 there is only room for one line. The rows of PutList are 84 high and so end in
  // PutRow, which places no lists, and the nesting stops there.
  bool isRow = area.height < 130;
  Rect inside = Inset(area, isRow ? 8 : 14);
  if (!isRow) {
    for (Part* title : Take(parts, {Role::Title})) {
      Put(*title->objects[0], Cut(inside, 't', 34), nullptr, 20);
      Write(*title->objects[0], Readable(title->name), 21, kText, Alignment::Left)->fontStyle = FontStyle::Bold;
    }
    auto actions = Take(parts, {Role::Action, Role::Switch, Role::Close});
    // Title and buttons cut their strips before list and details, which have to fit into the rest.
    // Buttons run from right to left, 132 wide with 8 between them.
    if (!actions.empty()) {
      Rect bar = Cut(inside, 'b', 52);
      float x = bar.x + bar.width;
      for (Part* part : actions)
        for (auto& object : part->objects) PutButton(*part, *object, {x -= 140, bar.y + 2, 132, 42});
    }
    if (std::any_of(parts.begin(), parts.end(), [](auto& part) { return !part.isTaken && part.role == Role::List; }))
      PutList(parts, Cut(inside, 'b', std::min(150.0f, inside.height * 0.45f)));
    PutDetails(*control.object, Take(parts, {Role::Icon, Role::Text, Role::Bar, Role::Input, Role::Panel}), inside);
  } else {
    PutRow(parts, area, inside);
  }
  PutTwins(parts);
}

// The way back, the name, and what else stands beside it.
void PutHeader(SceneObject& top, std::vector<Part>& parts, const std::string& title, Rect header, bool isDialog) {
  if (!isDialog) AddPlate(top, "header", {header.x - 4, header.y, header.width + 8, header.height + 4}, "header", 1);
  AddPlate(top, "line", {header.x + (isDialog ? 20.0f : 0), header.y, header.width - (isDialog ? 40.0f : 0), 1.5f},
           "line", 2);

  bool hasOwnHeader = std::any_of(parts.begin(), parts.end(),
                                  [](auto& part) { return part.role == Role::Close || part.role == Role::Back; });
  // Two edges that move towards each other: x grows past the back buttons, right shrinks past the
  // close buttons. The heading starts at x, and the other titles end before right.
  float x = header.x + (isDialog ? 24.0f : 28), right = header.x + header.width - (isDialog ? 10.0f : 24);
  for (Part* back : Take(parts, {Role::Back})) {
    Put(*back->objects[0], {x, header.Center().y - 21, 42, 42}, "back", 12);
    x += 56;
  }
  for (Part* close : Take(parts, {Role::Close}))
    Put(*close->objects[0], {right -= 42, header.Center().y - 21, 42, 42}, "close", 12);
  auto titles = Take(parts, {Role::Title});
  if (isDialog || hasOwnHeader) {  // others use the common title bar
    auto heading =
        Caption(top, Replace(title, " Screen", ""), {x, header.y, 420, header.height}, 26, kText, Alignment::Left);
    heading->fontStyle = FontStyle::Bold;
  }
  for (Part* help : Take(parts, {Role::Help})) Put(*help->objects[0], {x, header.Center().y - 15, 30, 30}, "help", 12);
  for (Part* extra : titles) {  // what code writes there stands beside it
    Put(*extra->objects[0], {header.Center().x, header.y, right - header.Center().x - 16, header.height}, nullptr, 20);
    Write(*extra->objects[0], "", 18, kFaint, Alignment::Right);
  }
}

// Lists of the same length belong together, row by row: the length that most of them have.
struct Parallel {
  size_t rows = 0, columns = 0;
};
// Lists of 4, 4, 4 and 6 objects give {4, 3}. On a tie the first length wins; without any list
// both numbers are 0, and a single list gives one column.
Parallel FindParallel(const std::vector<Part>& parts) {
  Parallel most;
  for (auto& part : parts) {
    if (part.isTaken || part.objects.size() < 2 || part.role == Role::Tab) continue;
    size_t same = static_cast<size_t>(std::count_if(parts.begin(), parts.end(), [&](auto& other) {
      return !other.isTaken && other.role != Role::Tab && other.objects.size() == part.objects.size();
    }));
    if (same > most.columns) most = {part.objects.size(), same};
  }
  return most;
}

void PutTabs(std::vector<Part>& parts, Rect& area) {
  auto tabs = Take(parts, {Role::Tab});
  if (tabs.empty()) return;
  Rect column = Cut(area, 'l', 196);
  float y = column.y + column.height;
  for (Part* tab : tabs)
    for (auto& object : tab->objects) {
      // 54 high, or less where that many wouldn't fit into the column.
      float height =
          std::min(54.0f, column.height / static_cast<float>(std::max<size_t>(tab->objects.size() * tabs.size(), 1)));
      Put(*object, {column.x, y -= height, 180, height - 6}, object == tabs[0]->objects[0] ? "tabOn" : "tab", 10);
      // A tab without words is named after its field and its number in the list: the third of
      // tabBag reads Tab Bag 3.
      if (!object->GetBelow<Label>(true))
        Caption(*object, Readable(tab->name) + " " + std::to_string(&object - tab->objects.data() + 1),
                {-78, -20, 156, 40}, 18, kText, Alignment::Left);
    }
}

// How many: less, the number, more. It stands beside what it counts for.
bool PutStepper(std::vector<Part>& parts, Rect& bar) {
  auto number = std::find_if(parts.begin(), parts.end(), [](auto& part) { return part.role == Role::Input; });
  auto step = [&](const char* word) {
    return std::find_if(parts.begin(), parts.end(),
                        [&](auto& part) { return !part.isTaken && part.role == Role::Action && part.stem == word; });
  };
  // Needs a number and a button whose stem is add, such as btnAdd; if either is missing, nothing
  // is claimed. The buttons one, del and max are optional.
  if (number == parts.end() || step("add") == parts.end()) return false;
  auto place = [&](auto part, float width) {
    if (part == parts.end()) return;
    part->isTaken = true;
    Rect strip = Cut(bar, 'l', width);
    strip = {strip.x, strip.y + 2, width - 8, 42};
    if (part->role == Role::Input)
      PutField(*part->objects[0], strip);
    else
      PutButton(*part, *part->objects[0], strip);
  };
  // These calls stand in the order seen on the screen. Each cuts its strip off bar, so PutActions
  // later gets only what is to the right of the stepper.
  place(step("one"), 76);
  place(step("del"), 52);
  place(number, 124);
  place(step("add"), 52);
  place(step("max"), 76);
  return true;
}

void PutActions(std::vector<Part>& parts, Rect bar, bool hasStepper, Rect& area) {
  auto actions = Take(parts, {Role::Action, Role::Switch});
  size_t count = 0;
  for (Part* part : actions) count += part->objects.size();
  // A bar of 720 units takes 5 buttons per line, so 7 need two lines. At least one goes on a line,
  // even if the stepper has used up most of the bar.
  size_t perLine = std::max<size_t>(static_cast<size_t>(bar.width / 130), 1), lines = (count + perLine - 1) / perLine;
  // One line takes 58 units off the area, two take 110. A stepper alone keeps its line, too.
  if (hasStepper || count) Cut(area, 'b', 6 + 52 * static_cast<float>(std::max<size_t>(lines, 1)));
  if (!count) return;
  std::stable_sort(actions.begin(), actions.end(), [](Part* a, Part* b) { return a->isMain > b->isMain; });
  float width = std::min((bar.width + 10) / static_cast<float>(std::min(count, perLine)), 180.0f);
  size_t i = 0;
  for (Part* part : actions)
    for (auto& object : part->objects) {
      // The first button ends at the right edge: with 5 per line in 720 units, width is 146, so it
      // starts at 584 and is 136 wide. What doesn't fit goes on in a line above.
      PutButton(*part, *object,
                {bar.x + bar.width + 10 - width * static_cast<float>(i % perLine + 1),
                 bar.y + 52 * static_cast<float>(i / perLine), width - 10, 46});
      i++;
    }
}

void ArrangeScreen(Component& control, const std::string& title) {
  SceneObject& top = *control.object;
  auto parts = PartsOf(control);
  size_t weight = 0;
  bool hasList = false, hasTabs = false, hasButtons = false;
  for (auto& part : parts) {
    // A rough measure of how much there is to show. A panel counts for five, as it has more than
    // five fields itself.
    weight += part.role == Role::Panel                                                          ? 5
              : part.role == Role::Mark || part.role == Role::Group || part.role == Role::Shade ? 0
                                                                                                : 1;
    hasList |= part.role == Role::Scroll || part.role == Role::List;
    hasTabs |= part.role == Role::Tab;
    hasButtons |= part.role == Role::Action || part.role == Role::Close || part.role == Role::Back;
  }
  // Two panels and eight texts weigh 18 and make a dialog. A weight of 23 or more, tabs, or the
  // word screen in the title make a full screen.
  bool isDialog = weight <= 22 && !hasTabs && !(hasList && weight > 22) && !Mentions(Lower(title), {"screen"});
  Rect whole{-kWidth / 2, -kHeight / 2, kWidth, kHeight};
  // 200 more on each side: {-911, -520, 1822, 1040}.
  const Rect behind = Inset(whole, -kBeyond);
  SceneObject& plate = AddPlate(top, "shade", behind, isDialog ? "shade" : "screen", 0);
  if (hasButtons) plate.Add<BoxCollider>()->size = {behind.width, behind.height, 0};  // no touch goes through
  for (Part* shade : Take(parts, {Role::Shade})) Put(*shade->objects[0], whole, "", 0);

  Rect area = isDialog ? Rect{-380, -235, 760, 470} : whole;
  if (isDialog) AddPlate(top, "window", area, "window", 1);
  Rect header = Cut(area, 't', isDialog ? 56 : 64);
  PutHeader(top, parts, title, header, isDialog);

  area = Inset(area, isDialog ? 20 : 18);
  PutMarks(parts, area);
  // parallel is the length that the lists have, columns how many of them have it.
  const auto [parallel, columns] = FindParallel(parts);
  // Has to come before PutTabs, which then takes these parts.
  if (columns == 1)  // buttons in a list of their own choose what the rest shows
    for (auto& part : parts)
      if (part.objects.size() == parallel && part.role == Role::Action) part.role = Role::Tab;
  PutTabs(parts, area);
  // Measured after the tabs but before lists and details cut the area, so the buttons run along
  // the full width below them.
  Rect bar{area.x, area.y, area.width, 46};
  const bool hasStepper = PutStepper(parts, bar);
  if (columns > 1) {
    bool hasMore = std::any_of(parts.begin(), parts.end(), [&](auto& part) {
      return !part.isTaken && part.objects.size() != parallel && part.role != Role::Action && part.role != Role::Switch;
    });
    Rect place = area;
    // Leaves one line of buttons free, the 58 units that PutActions takes.
    place.y += 58;
    place.height -= 58;
    if (hasMore) {
      // Something else than cards and buttons still needs room, so the cards keep to the left
      // half.
      place.width *= 0.5f;
      Cut(area, 'l', area.width * 0.5f + 8);
    }
    PutParallel(top, parts, parallel, place);
  }
  PutActions(parts, bar, hasStepper, area);
  auto panels = Take(parts, {Role::Panel});
  auto details = Take(parts, {Role::Icon, Role::Text, Role::Bar, Role::Input});
  if (hasList) {
    Rect list = area;
    if (!panels.empty() || details.size() > 1) {
      // Of 720 units the list gets 331; after a gap of 14, the rest has 375.
      list = Cut(area, 'l', area.width * 0.46f);
      Cut(area, 'l', 14);
    }
    AddPlate(top, "listBack", list, "panel", 1);
    PutList(parts, Inset(list, 6));
  }
  if (!details.empty()) {
    bool isShared = !panels.empty();
    // Next to panels, details get a strip at the bottom: four of them want 160, but of 300 units
    // no more than 120. The panels then share what is above.
    Rect place =
        isShared ? Cut(area, 'b', std::min(area.height * 0.4f, 40.0f + 30 * static_cast<float>(details.size()))) : area;
    if (isShared) Cut(area, 'b', 12);
    AddPlate(top, "detailBack", place, "panel", 1);
    PutDetails(top, details, Inset(place, 16));
  }
  float height = area.height / static_cast<float>(std::max<size_t>(panels.size(), 1));
  for (Part* panel : panels) {
    Rect place = Cut(area, 't', height);
    place.height -= panels.size() > 1 ? 10 : 0;
    SceneObject& object = *panel->objects[0];
    if (!object.Get<Widget>()) object.Add<Sprite>();
    Put(object, place, "panel", 2);
    if (auto box = object.Get<Collider>()) box->SetEnabled(false);
    // RoleOf makes panels only of parts with a control, so there is one here.
    ArrangeCard(*panel->control, {-place.width / 2, -place.height / 2, place.width, place.height});
  }
  PutTwins(parts);
}

// Rows and parts that a text has given a place and a size.
void ArrangeDrawn(SceneObject& object) {
  // No text has placed what a holder contains; ArrangeCard reaches it through the fields of the
  // control above.
  if (IsHolder(object)) return;
  auto control = OwnControl(object);
  if (auto widget = object.Get<Widget>(); control && widget) ArrangeCard(*control, widget->LocalRect());
  // A copy, for arranging may add objects or hang them elsewhere.
  for (SceneObject* child : std::vector(object.Children())) ArrangeDrawn(*child);
}

}  // namespace

void DefaultLayout::Arrange(SceneObject& top) {
  // One child outside a holder is enough to show that a text has drawn the layout.
  bool isDrawn =
      std::any_of(top.Children().begin(), top.Children().end(), [](auto* child) { return !IsHolder(*child); });
  auto control = OwnControl(top);
  if (isDrawn)
    ArrangeDrawn(top);
  else if (control && top.ChildCount())
    ArrangeScreen(*control, Readable(top.name));
}

// What XML files and templates say of each other, and of what the game knows.
#include "battle/StateEventType.h"
#include "battle/action/ActionEventDataBase.h"
#include "battle/action/EventNames.h"
#include "battle/action/editor/ActionEventBase.h"
#include "battle/mind/FsmConditions.h"
#include "battle/mind/FsmStateEvents.h"
#include "battle/mind/StateAnimation.h"
#include "engine/animation/Animator.h"
#include "engine/files/Files.h"
#include "engine/template/FieldText.h"
#include "engine/template/Templates.h"
#include "engine/template/Wiring.h"
#include "lang/Lists.h"
#include "lang/Numbers.h"
#include "lang/Text.h"
#include "level/XoqTriggerActionType.h"
#include "tools/ContentChecker.h"
#include "ui/ScreenRows.h"

namespace {

// Attributes that are names, by their folder in data/xml.
const struct {
  // The folder is compared with the path as it is really spelled, not with the lower-case key, so
  // "ActionDatas" must keep its capitals.
  const char *folder, *attribute;
  const char* target;            // as in ContentLinks.cpp; the points on figures are "points"
  // When it is empty the link counts wherever the attribute stands. With it, a param is an
  // emission group beside PLAY_EMISSION, and a row of skill_upgrade beside START_SKILL.
  const char* ifAttribute = "";  // counts only where this one ...
  const char* is = "";           // ... has this value
} kLinks[] = {
    {"ActionDatas", "hurtID", "skill_hurt"},
    {"ActionDatas", "hitDirectionParent", "points"},
    {"ActionDatas", "parentTransformName", "points", "eventType", "ADD_ATTACK_AREA"},
    {"ActionDatas", "hurt", "skill_hurt"},
    {"ActionDatas", "sound", "soundCfg"},
    {"ActionDatas", "of", "effectCfg soundCfg"},
    {"ActionDatas", "effectName", "effectCfg"},
    {"ActionDatas", "soundName", "soundCfg"},
    {"ActionDatas", "soundID", "soundCfg"},
    {"ActionDatas", "param", "data/xml/Emissions/emissionGroup/*.bytes", "eventName", "PLAY_EMISSION"},
    {"ActionDatas", "param", "skill_upgrade", "eventName", "START_SKILL"},
};

// Who hears of a level's events.
const EnumNames kChannels(
    "LevelEvents, LevelControllerEvents, SceneInteraction, HeroEvents, AllCameraStartEvents, "
    "AllRealCameraEvents, ComplexShakeEvents, LevelGuide, AllTriggersEvents, AllAirwallEvents, SceneObjEvents, "
    "SceneAttributeEvents, "
    "TrapEvents");

const EnumNames kSwitch("true, false, True, False");

// Attributes that are words of the game.
const struct {
  const char *folder, *attribute;
  // A word is right if one of the lists knows it. These are pointers, so the lists have to live as
  // long as this table does.
  std::vector<const EnumNames*> words;
} kWords[] = {
    {"ActionDatas", "eventType", {&NamesOf(ActionEventType())}},
    {"ActionDatas", "eventName", {&NamesOf(EventNameType()), &NamesOf(AreaEventNameType())}},
    {"ActionDatas", "what", {&NamesOf(EventNameType()), &NamesOf(AreaEventNameType())}},
    {"SceneDatas", "actionType", {&NamesOf(XoqTriggerActionType())}},
    {"SceneDatas", "action", {&NamesOf(XoqTriggerActionType())}},
    {"SceneDatas", "triggerOn", {&NamesOf(XoqTriggerEventType())}},
    {"SceneDatas", "eventName", {&kChannels}},
    {"SceneDatas", "Active", {&kSwitch}},
};

// Adds the checks of XML files and prefabs to the shared checker, whose base part it copies.
// CheckFigures and CheckXml make an object each and run one half of it.
class XmlChecks final : public ContentChecker {
 public:
  explicit XmlChecks(const ContentChecker& shared) : ContentChecker(shared) {}

  // CheckFiles gathers the points that it needs by itself, and the others don't use its results,
  // so the order here matters just for the reports.
  void Check() {
    CheckFiles();
    CheckAttributes();
    CheckScreens();
    CheckWidgets();
  }

  // A mind has states, and actions belong to movements: the figure must be able to make them.
  void CheckFigures() {
    // Looks at each figure of role_resource from four sides: its movements, the states of its
    // mind, its actions and the state of its clips. What they say has to fit together, as a state
    // or an action finds its movement by name.
    for (auto& prefab : Table("role_resource").At("prefab")) {
      Handle<Object> found = Templates::findAsset(TypeOf<Handle<SceneObject>>(), prefab.text);
      auto figure = found.As<SceneObject>();
      auto animator = figure ? figure->GetBelow<Animator>(true) : nullptr;
      // Without an animator and its clips there is nothing to compare with. Such a figure adds no
      // movements either.
      if (!animator || !animator->controller) continue;
      for (auto& clip : animator->controller->clips) names_["movements"].insert(clip.name);
      auto check = [&](const XmlFile& xml, pugi::xml_node node, const std::string& movement) {
        if (!animator->controller->Find(movement)) MistakeIn(xml, node, figure->name + " has no movement " + movement);
      };
      const bool isHero = prefab.text.starts_with("arts/character/role/");
      const auto minds = MindsOf("data/xml/XmlFsm/" + In("role_resource", prefab.row, "ai_xml") + ".xml");
      std::map<std::string, std::string> movements;  // by state
      // The figure's own mind comes first in the list, so its default_action wins, and those it is
      // like fill in what is still empty. operator[] also enters states without a movement, which
      // the check of the links below depends on.
      for (auto& mind : minds)
        for (auto& state : mind.All("state"))
          if (auto& movement = movements[state.attribute("name").value()]; movement.empty())
            movement = state.attribute("default_action").value();
      for (auto& mind : minds) {
        for (auto& state : mind.All("state")) {
          // A state without a default_action plays the movement of its own name. So "attack1"
          // without one needs a movement attack1, and also an eventItem attack1 in the figure's
          // actions. Exempt from the first are stateany and a hero's moves that IsMoveOfPlayer
          // accepts.
          const std::string name = state.attribute("name").value(), movement = movements[name];
          if (name != "stateany" && !(isHero && IsMoveOfPlayer(movement)))
            check(mind, state, movement.empty() ? name : movement);
          if (name.starts_with("attack") && movement.empty() &&
              !HasAction(In("role_resource", prefab.row, "action_xml"), name))
            MistakeIn(mind, state, figure->name + " has no eventItem " + name);
        }
        // The target may stand in any mind of the chain, since movements has the states of all of
        // them.
        for (auto& link : mind.All("link"))
          if (const std::string to = link.attribute("to").value(); !movements.contains(to))
            MistakeIn(mind, link, "there is no state " + to);
      }
      const XmlFile actions(sources_, "data/xml/ActionDatas/" + In("role_resource", prefab.row, "action_xml") + ".xml");
      for (auto& action : actions.All("eventItem")) check(actions, action, action.attribute("name").value());
      // A clip that names another in like, but whose bones each have a single key at zero, got no
      // movement from it. A clip without bones counts the same way, because all_of is true for an
      // empty list.
      auto isStill = [](auto& bone) { return bone.keys.size() == 1 && bone.keys[0].second == Vector3::zero; };
      // Tells at most one mistake for a clip, the first that applies. Of two clips with the same
      // name both are told.
      for (auto& clip : animator->controller->clips)
        if (clip.length <= 0)
          MistakeInClip(prefab.text, clip.name, "lasts no time");
        else if (std::ranges::count(animator->controller->clips, clip.name, &AnimationClip::name) > 1)
          MistakeInClip(prefab.text, clip.name, "is there twice");
        else if (!clip.like.empty() && std::ranges::all_of(clip.bones, isStill))
          MistakeInClip(prefab.text, clip.name, "is like " + clip.like + ", which isn't there");
    }
  }

 private:
  void CheckFiles() {
    // All points are gathered before any file is checked, since an action may name a point that
    // another file lists. In a single pass the result would depend on the order of the files.
    for (auto& [path, file] : sources_.files) {
      if (!path.starts_with("data/xml/actiondatas/")) continue;
      const XmlFile xml(sources_, path);
      for (auto& point : xml.All("vpItem")) names_["points"].insert(point.attribute("name").value());
    }
    // The key is in lower case and serves for choosing files; the value keeps the real spelling,
    // for isIn and for reports.
    for (auto& [path, file] : sources_.files) {
      if (!path.starts_with("data/xml/") || !path.ends_with(".xml")) continue;
      const XmlFile xml(sources_, path);
      auto isIn = [&](std::string folder) { return file.starts_with("data/xml/" + folder + "/"); };
      for (auto& node : xml.All("*")) {
        CheckSiblings(xml, node);
        for (auto& link : kLinks) {
          // pugixml gives an empty text for an attribute that isn't there, so no test for it is
          // needed here or in the lines below.
          const std::string name = node.attribute(link.attribute).value();
          const bool counts = isIn(link.folder) && (!*link.ifAttribute || std::string_view(link.is) ==
                                                                              node.attribute(link.ifAttribute).value());
          if (counts && !IsThere(name, link.target)) MistakeIn(xml, node, Missing(link.attribute, name, link.target));
        }
        for (auto& word : kWords) {
          // An empty value, or one that begins with a brace, isn't looked up among the words.
          const std::string_view name = node.attribute(word.attribute).value();
          if (!name.empty() && name[0] != '{' && isIn(word.folder) &&
              std::ranges::none_of(word.words, [&](auto* words) { return words->Find(name); }))
            MistakeIn(xml, node, word.attribute + (": there is no word " + std::string(name)));
        }
        // Any text or attribute may hold a place, so all are offered to CheckPlace, which ignores
        // what doesn't begin with a bracket. A spriteSize has two numbers, the rest three.
        CheckPlace(xml, node, node.child_value(), 3);
        for (auto& attribute : node.attributes())
          if (const std::string_view name = attribute.name(); name != "range")
            CheckPlace(xml, node, attribute.value(), name == "spriteSize" ? 2 : 3);
        if (isIn("XmlFsm")) CheckMind(xml, node);
        if (node.name() == std::string_view("StateMachine")) CheckBeginning(xml, node);
        if (isIn("ActionDatas")) CheckAction(xml, node);
        if (node.name() == std::string_view("pointItem") && node.attribute("radius").value() == std::string_view("0"))
          MistakeIn(xml, node, "radius: a blow of 0 m hits nobody");
      }
    }
  }

  // Only the first of a name is found.
  void CheckSiblings(const XmlFile& xml, pugi::xml_node node) {
    // Looks at later siblings of the same element, so a pair is told once, at the second of them.
    // Three of one name give three mistakes: the first tells two, the second one more. Elements
    // without a name don't count.
    const std::string name = node.attribute("name").value();
    for (auto other = node.next_sibling(node.name()); other && !name.empty(); other = other.next_sibling(node.name()))
      if (other.attribute("name").value() == name)
        MistakeIn(xml, other,
                  "name: " + name + " is there already, in line " + std::to_string(xml.LineOf(node, "name")));
  }

  // An element has the attributes and parts that all others of its kind have.
  void CheckAttributes() {
    // Learns from the files themselves what an element usually has, then tells the single one that
    // differs. This takes two steps: first count over all files, then compare, since the number of
    // a kind isn't known before the end.
    struct Kind {
      std::vector<std::pair<std::string, size_t>> places;
      // By attribute or part, the indexes into places of the elements that have it. As a set it
      // counts a part that is repeated in one element once.
      std::map<std::string, std::unordered_set<size_t>> have;
      std::unordered_set<std::string> optional;  // "0" and "" say as much as nothing
    };
    std::map<std::string, Kind> kinds;
    for (auto& [path, file] : sources_.files) {
      if (!path.starts_with("data/xml/") || !path.ends_with(".xml")) continue;
      const XmlFile xml(sources_, path);
      for (auto& node : xml.All("*")) {
        if (node.attribute("like")) continue;  // the other says it
        // The third piece of the path is the folder, as in "data/xml/actiondatas/a.xml", so
        // elements of different folders aren't mixed. The attributes added next split them
        // further: an action is compared with others of its eventType.
        std::string name = Split(path, '/')[2] + node.name();
        for (const char* part : {"eventType", "type", "action", "actionType"}) name += node.attribute(part).value();
        Kind& kind = kinds[name];
        for (auto& attribute : node.attributes()) {
          // The element's own index, because it is added to places after its attributes and parts.
          // Adding it earlier would shift all of them by one.
          kind.have[attribute.name()].insert(kind.places.size());
          const std::string value = attribute.value();
          if (value.empty() || value == "0") kind.optional.insert(attribute.name());
        }
        // Text between elements has no name and is left out.
        for (auto& part : node.children())
          if (*part.name()) kind.have[part.name()].insert(kind.places.size());
        kind.places.push_back({file, xml.LineOf(node, "")});
      }
    }
    // Speaks up when exactly one of at least ten lacks something. With 11 of 12 the twelfth is
    // told; with 10 of 12 it passes as a choice. What is somewhere empty or "0" may be left out
    // anywhere.
    for (auto& [name, kind] : kinds)
      for (auto& [attribute, having] : kind.have)
        for (size_t i = 0; i < kind.places.size(); i++)
          if (!having.contains(i) && !kind.optional.contains(attribute) && kind.places.size() > 9 &&
              having.size() + 1 == kind.places.size())
            Remark(kind.places[i].first, kind.places[i].second, "there is no " + attribute + ", which all others say");
  }

  // "(0,1.5,2)", or "(40,20)" for a size
  void CheckPlace(const XmlFile& xml, pugi::xml_node node, const std::string& text, size_t count) {
    // Other texts aren't meant as places, and with a brace inside the numbers can't be judged.
    if (!text.starts_with('(') || text.find('{') != text.npos) return;
    // Cuts off the first and the last character, whatever that is; the closing bracket is tested
    // below. For a lone "(" the length wraps around to npos, and the rest is simply empty.
    const auto numbers = Split(text.substr(1, text.size() - 2), ',');
    auto isNumber = [](auto& number) { return ParseNumber<float>(Trim(number)).has_value(); };
    // "(0, 1.5, 2)" passes, as spaces are trimmed. "(1,2)" fails where three numbers are wanted,
    // and so does "(1,,2)".
    if (numbers.size() != count || !text.ends_with(')') || !std::ranges::all_of(numbers, isNumber))
      MistakeIn(xml, node, text + " isn't like " + (count == 2 ? "(40,20)" : "(0,1.5,2)"));
  }

  // It, and those that it is like.
  std::vector<XmlFile> MindsOf(const std::string& path) const {
    std::vector<XmlFile> minds;
    // Follows like from file to file, nearest first, which callers use to let a mind's own word
    // win. The loop ends at a mind without like, so these must not lead in a circle.
    for (std::string name = path; !name.empty();) {
      // This reference holds until the next emplace_back, which may move the vector's elements. By
      // then only the copied name is needed.
      const XmlFile& mind = minds.emplace_back(sources_, name);
      const std::string like = mind.document.document_element().attribute("like").value();
      name = like.empty() ? "" : "data/xml/XmlFsm/" + like + ".xml";
    }
    return minds;
  }

  void CheckBeginning(const XmlFile& xml, pugi::xml_node node) {
    size_t beginnings = 0;
    // The nearest mind with a starting state decides. If this one has none and the one it is like
    // has one, all is well; two of its own are a mistake, whatever stands further on.
    for (auto& mind : MindsOf(xml.path))
      if (!beginnings) beginnings = mind.All("state[@isStart='true']").size();
    if (beginnings != 1) MistakeIn(xml, node, "one of its states begins: isStart=\"true\"");
  }

  void CheckMind(const XmlFile& xml, pugi::xml_node node) {
    const std::string type = node.attribute("type").value(), value = node.attribute("val").value();
    // A "c" is a condition and is judged together with its value; an empty answer means there is
    // no mistake. Other elements with a type must be a kind of event, and those without one pass.
    if (node.name() == std::string_view("c")) {
      const std::string mistake = FsmConditions::MistakeIn(type, value);
      if (!mistake.empty()) MistakeIn(xml, node, mistake);
    } else if (!type.empty() && !FsmStateEvents::IsKind(type)) {
      MistakeIn(xml, node, "type: there is no word " + type);
    }
    // The value names an event here, so it must be a word of StateEventType.
    if (type == "eCon_CheckRecvEvent" && !::NamesOf(StateEventType()).Find(value))
      MistakeIn(xml, node, "val: there is no word " + value);
    if (type == "eCon_CheckStrEqual" || type == "eCon_CheckStrNoEqual") CheckVariable(xml, node, Split(value, ','));
  }

  // What a mind asks of its variables, one of its events says: "move,slam". Others are set by the game.
  void CheckVariable(const XmlFile& xml, pugi::xml_node node, const std::vector<std::string>& asked) {
    // An event that says all the words settles it. If some are said but never all together, that
    // is a mistake: for "move,slam" an event "move,run" alone is told. If none is said, the
    // variable is taken as the game's and nothing is told.
    bool isHalf = false;
    for (auto& event : xml.All("event")) {
      const auto said = Split(event.attribute("val").value(), ',');
      const auto known = std::ranges::count_if(asked, [&](auto& word) { return Has(said, word); });
      if (known == std::ssize(asked)) return;
      isHalf |= known > 0;
    }
    if (isHalf) MistakeIn(xml, node, std::string("val: no event says ") + node.attribute("val").value());
  }

  void CheckAction(const XmlFile& xml, pugi::xml_node node) {
    // Find gives null for a word it doesn't know, and also for elements without an eventType. An
    // unknown word has been told by way of kWords already, so there is no second report.
    const auto* type = ::NamesOf(ActionEventType()).Find(node.attribute("eventType").value());
    if (!type) return;
    for (auto& attribute : node.attributes()) {
      const std::string name = attribute.name(), value = attribute.value();
      // The eventType has been looked up above, and a value with a brace can't be judged yet.
      if (name == "eventType" || value.find('{') != value.npos) continue;
      const std::string mistake = ActionEventBase::MistakeIn(static_cast<ActionEventType>(*type), name, value);
      if (!mistake.empty()) MistakeIn(xml, node, mistake);
    }
    const std::string kind = node.attribute("eventType").value();
    if (kind.starts_with("ADD_ATTACK") && !node.attribute("hurtID")) MistakeIn(xml, node, "a blow needs a hurtID");
    // An attribute that isn't there reads as 0. Without both, 0 to 0 passes; a start of 0.5
    // without an end is told, because 0.5 is after 0.
    const float start = node.attribute("startNormalTime").as_float(), end = node.attribute("endNormalTime").as_float();
    if (*node.attribute("endNormalTime").value() != '{' && (start < 0 || start > end || end > 1))
      MistakeIn(xml, node, "startNormalTime: it has to be before endNormalTime, both from 0 to 1");
  }

  // Without a line there a screen lies below the others.
  void CheckScreens() {
    const XmlFile layers(sources_, "data/xml/ScreenDepth.xml");
    for (auto& row : ScreenRow::All())
      if (const std::string name(row.name); !layers.path.empty() && name.starts_with('$') &&
                                            layers.text.find("<screenName>" + name + "<") == std::string::npos)
        Mistake(layers.path, 1, "there is no line for " + name);
  }

  void CheckWidgets() {
    for (auto& [path, file] : sources_.files) {
      if (!path.starts_with("assets/prefab/ui/") || !path.ends_with(".prefab")) continue;
      // Drops the 7 characters of "assets/", as prefabs are asked for by their path below that
      // folder, in its real spelling.
      Handle<Object> found = Templates::findAsset(TypeOf<Handle<SceneObject>>(), file.substr(7));
      if (auto screen = found.As<SceneObject>()) CheckMade(file, *screen);
    }
  }
  // What a screen's class needs and its text doesn't have has been made, in a holder called "(btnGet)". Nobody would
  // see it.
  void CheckMade(const std::string& file, const SceneObject& object) {
    // Goes down the whole tree, but not into a made holder: that is told by its name without the
    // brackets, "(btnGet)" as btnGet, and what lies in it isn't looked at.
    for (auto* component : object.Components()) CheckReach(file, *component);
    for (auto* part : object.Children())
      if (part->name.starts_with('('))
        Mistake(file, 1, "there is no " + part->name.substr(1, part->name.size() - 2) + ", which its class needs");
      else
        CheckMade(file, *part);
  }
  // What a class can do without, and its text has all the same: below a part with a class of its own, where names
  // aren't looked for.
  void CheckReach(const std::string& file, Component& component) {
    for (auto& field : FieldsOf(component)) {
      // For a list it is the type of its items that has to be a reference. Fields that aren't
      // optional are passed over, and so are those that already have a value or at least one item.
      const bool isList = field.type.kind == FieldType::List;
      if ((isList ? *field.type.item : field.type).kind != FieldType::Reference || !field.optional) continue;
      if (isList ? field.type.size(field.value) > 0 : field.type.get(field.value) != nullptr) continue;
      // A field may stay empty when nothing of its name exists. It is told when a part with that
      // name lies hidden below a control, where the field doesn't reach it.
      if (auto* hidden = FindHidden(*component.object, field.name, false))
        Mistake(file, 1,
                component.Type().name + " doesn't find " + field.name + " below " + hidden->Parent()->name +
                    ": say its path");
    }
  }
  // Searches depth first and returns the first match. isHidden turns true below a part with a
  // control and stays so further down; until then a part of the right name isn't a match. So a
  // label inside a control is returned, and one directly below the top isn't.
  static SceneObject* FindHidden(const SceneObject& top, std::string_view name, bool isHidden) {
    for (auto* part : top.Children()) {
      if (isHidden && part->name == name) return part;
      const auto asks = [&](Component* other) {
        return std::ranges::any_of(FieldsOf(*other), [&](auto& field) { return field.name == name; });
      };
      const auto isControl = [](Component* other) { return Wiring::IsControl(other->Type()); };
      if (std::ranges::any_of(part->Components(), asks)) continue;  // it is that part's own
      if (auto* below = FindHidden(*part, name, isHidden || std::ranges::any_of(part->Components(), isControl)))
        return below;
    }
    return nullptr;
  }

  void MistakeInClip(const std::string& prefab, const std::string& clip, const std::string& what) {
    // Starts with the prefab's own controller and goes on to the one it is like, as a clip may be
    // written there. If none of them has it, nothing is told.
    for (std::string path = sources_.ControllerOf(prefab); !path.empty();) {
      const std::string text = ReadFile(sources_.folder + "/assets/" + path).value_or("");
      // Looks from the end, so for a clip that is there twice the later line is shown. The match
      // begins with the line break, hence the + 1 to count the line of the clip itself.
      const size_t at = text.rfind("\n  " + clip);
      if (at != text.npos) return Mistake("assets/" + path, LineAt(text, at + 1), clip + " " + what);
      path = ValueIn(text, "\nlike: ");
    }
  }

  // In the file or in the one that it is like.
  bool HasAction(const std::string& file, const std::string& name) {
    // Asks the file itself first and the one it is like after that, calling itself along the chain
    // until one has the eventItem or no like is left.
    const XmlFile actions(sources_, "data/xml/ActionDatas/" + file + ".xml");
    const std::string like = actions.document.child("actionEditor").attribute("like").value();
    return !actions.All("eventItem[@name='" + name + "']").empty() || (!like.empty() && HasAction(like, name));
  }
};

}  // namespace

// Both this and CheckXml load prefabs through Templates::findAsset, the latter for the screens in
// CheckWidgets, so they have to be called while assets can be loaded.
void CheckFigures(const ContentChecker& shared) { XmlChecks(shared).CheckFigures(); }
void CheckXml(const ContentChecker& shared) { XmlChecks(shared).Check(); }

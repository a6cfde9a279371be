/*
 * Turns emissions and their groups into XML and back by protobuf reflection, steered by tables
 * that pair attributes with fields. A Record applies such a table to one message, and kLists does
 * the same for the repeated messages of an emission. Saving writes the XML and then the packed
 * form; loading fills a new message from the attributes. Converting builds on loading and tries a
 * file as an emission first, then as a group. Names in the tables are looked up at run time, so
 * they must match the schema exactly.
 */
#include "battle/action/editor/EmissionFiles.h"

#include <google/protobuf/descriptor.h>
#include <google/protobuf/message.h>

#include <cctype>
#include <filesystem>

#include "battle/action/XoqActionUtil.h"
#include "core/Xml.h"
#include "engine/files/Files.h"
#include "lang/Text.h"
#include "level/XoqGameComplexUtil.h"
#include "xml_data/data_XoqEmissionData.pb.h"
#include "xml_data/data_XoqEmissionGroupData.pb.h"

namespace {

using google::protobuf::Descriptor;
using google::protobuf::EnumValueDescriptor;
using google::protobuf::FieldDescriptor;
using google::protobuf::Message;

// An attribute and the field that it stands for; vectors are three fields, X to Z.
struct Column {
  const char* attribute;
  // The field is called like the attribute unless a second name is given, as with BackToAttack and
  // back_toAttack.
  const char* field = attribute;
};
using Columns = std::vector<Column>;

const Columns kEmission = {{"name"},
                           {"refreshID"},
                           {"arabolaAngle"},
                           {"accGravity"},
                           {"hurtID"},
                           {"hurtMaxCount"},
                           {"SinglehurtMaxCount"},
                           {"SinglehurtInterval"},
                           {"emiResID"},
                           {"emiResName"},
                           {"emiResDelay"},
                           {"emiResExitTime"},
                           {"safeAttackTime"},
                           {"existTime"},
                           {"skeletonPos"},
                           {"deltaPos"},
                           {"deltaForward"},
                           {"appearType"},
                           {"startSpeed"},
                           {"nextEmissionID"},
                           {"emissionType"},
                           {"maxSpeed"},
                           {"IsAutoForwardToEnermy"},
                           {"IsAutoForward"},
                           {"AttackDiffEnemy"},
                           {"IsCanPoZhao"},
                           {"BackToAttack", "back_toAttack"},
                           {"BackTriggerType", "backTriggerType"},
                           {"BackTime", "backTime"},
                           {"BackPos", "backPos"},
                           {"attackTimeDuration"},
                           {"soundDelay"},
                           {"soundName"},
                           {"IsSoundStopOnDestroy"},
                           {"ForwardSkeletonPos", "forwardSkeletonPos"},
                           {"ForwardSkeletonAng", "forwardSkeletonAng"},
                           {"AddBuffArea"},
                           {"IsHurtReturn"}};
// These attributes stand on the root element beside those of kEmission, so no name may be in both
// tables.
const Columns kBuffArea = {{"parentTransformName"},
                           {"centerPos"},
                           {"duration"},
                           {"triggerInterval"},
                           {"triggerTimes"},
                           {"areaType"},
                           {"raidu"},
                           {"area"},
                           {"buffID"},
                           {"buffValue"},
                           {"camp"},
                           {"onlyAddSelf"},
                           {"friendEXSelf"},
                           {"areaName"}};
// The star makes radius a vector: it is read from and written to radiusX and the two fields after
// it, not the plain radius.
const Columns kArea = {{"deltaPos"}, {"areaType"}, {"radius", "radius*"}, {"additiveDeltaPos"}, {"isUseAdditivePos"}};
const Columns kDisappear = {{"effectName"}, {"existTime"}, {"safeTime"}, {"type"}, {"soundDelay"}, {"soundName"}};
const Columns kFlying = {{"isTracking"}, {"isTrackingLuncher"}, {"isTrackingFridend"}, {"trackingID"},  {"acceleSpeed"},
                         {"safeTime"},   {"offsetAngle"},       {"trackingRate"},      {"is2DTracking"}};
const Columns kOther = {{"emissionID"}, {"startTime"}};
const Columns kGroup = {{"name"}, {"attackDifEnemy"}, {"randomCreat"}, {"randomCount"}};
const Columns kGroupItem = {{"emissionName"}, {"startTime"}};

// How a repeated field is laid out: one element holds the list, and each message is an item below
// it.
struct List {
  const char* element;
  const char* item;
  const char* field;
  const Columns& columns;
  // Counts only for reading; writing is the same for both kinds.
  bool isStrict = false;
};
const List kLists[] = {{"attackArea", "attackAreaItem", "attackArea", kArea, true},
                       {"unattackArea", "unattackAreaItem", "unattackArea", kArea, true},
                       {"disappear", "disappearItem", "disappear", kDisappear},
                       {"flyingSpeed", "flyingSpeedItem", "flyingSpeed", kFlying},
                       {"otherEmission", "otherEmission", "otherEmissions", kOther}};

// ATTACK_FLOOR is called AttackFloor.
std::string DesignerName(const EnumValueDescriptor& value) {
  std::string name;
  for (std::string part : Split(value.name(), '_')) {
    // A part with a lower-case letter is kept as it is, so UnGrab stays UnGrab, while SKILL
    // becomes Skill.
    if (std::ranges::none_of(part, [](unsigned char letter) { return std::islower(letter); })) {
      part = Lower(part);
      part[0] = static_cast<char>(std::toupper(static_cast<unsigned char>(part[0])));
    }
    name += part;
  }
  return name;
}

// A view of one message, which it neither copies nor owns: the message must outlive it, and copies
// of a Record change the same message.
class Record {
 public:
  explicit Record(Message& message) : message_(message) {}

  void Write(const Columns& columns, XmlNode node) const {
    for (auto& column : columns) node.Set(column.attribute, TextOf(column.field));
  }
  // Strict: what is no number is given up. Missing ones keep their value.
  void Read(const Columns& columns, const XmlNode& node, bool isStrict) {
    for (auto& column : columns) {
      const std::string text = node.Attribute(column.attribute, "");
      // Without strict reading, empty text is set too: a string becomes empty and a flag false.
      // With it, a value set before reading survives a missing attribute.
      if (text.empty() && isStrict) continue;
      SetText(column.field, text, isStrict);
    }
  }

  // Takes the items through mutable access even when they are only written out, which is why the
  // save functions work on a copy.
  template <class F>
  void ForItems(const char* name, F&& visit) {
    auto* field = Find(name);
    for (int i = 0; i < reflection_.FieldSize(message_, field); i++)
      visit(Record(*reflection_.MutableRepeatedMessage(&message_, field, i)));
  }
  // Appends an empty message and returns a view of it, ready for Read.
  Record Add(const char* name) { return Record(*reflection_.AddMessage(&message_, Find(name))); }

 private:
  const FieldDescriptor* Find(const std::string& name) const { return message_.GetDescriptor()->FindFieldByName(name); }
  // Vectors: the first of their three fields. A field with a star has a number of the same name.
  const FieldDescriptor* Vector(const std::string& name) const {
    // A star is cut off and X added at once, so radius* gives radiusX. A plain name counts as a
    // vector only if no field is called so but one with an X is. Null means that it is no vector.
    const bool isForced = name.ends_with('*');
    return isForced || !Find(name) ? Find((isForced ? name.substr(0, name.size() - 1) : name) + "X") : nullptr;
  }
  // Fields of buff areas are numbers, whatever they stand for.
  bool IsNumber(const FieldDescriptor& field) const {
    // A generated message type has a single descriptor, so comparing the pointers is enough to
    // tell the type.
    return message_.GetDescriptor() == Data::BuffAreaItemData::descriptor() && field.enum_type();
  }

  std::string TextOf(const std::string& name) const {
    if (auto* x = Vector(name)) {
      char text[128];
      const auto* fields = message_.GetDescriptor();
      auto part = [&](int i) {
        // Y and Z are reached by their index after X, not by name. The schema must declare the
        // three one after another, and as floats.
        return static_cast<double>(reflection_.GetFloat(message_, fields->field(x->index() + i)));
      };
      std::snprintf(text, sizeof text, "(%.1f, %.1f, %.1f)", part(0), part(1), part(2));
      return text;
    }
    auto* field = Find(name);
    switch (field->cpp_type()) {
      case FieldDescriptor::CPPTYPE_STRING: return reflection_.GetString(message_, field);
      case FieldDescriptor::CPPTYPE_INT32: return std::to_string(reflection_.GetInt32(message_, field));
      case FieldDescriptor::CPPTYPE_FLOAT: return ToText(reflection_.GetFloat(message_, field));
      case FieldDescriptor::CPPTYPE_BOOL: return reflection_.GetBool(message_, field) ? "True" : "False";
      default: break;
    }
    // Only enum fields may get this far; the types above have returned already.
    if (IsNumber(*field)) return std::to_string(reflection_.GetEnumValue(message_, field));
    return DesignerName(*reflection_.GetEnum(message_, field));
  }

  void SetText(const std::string& name, const std::string& text, bool isStrict) {
    if (auto* x = Vector(name)) {
      const Vector3 vector = XoqGameComplexUtil::Vector3FromString(text);
      const auto* fields = message_.GetDescriptor();
      reflection_.SetFloat(&message_, fields->field(x->index()), vector.x);
      reflection_.SetFloat(&message_, fields->field(x->index() + 1), vector.y);
      reflection_.SetFloat(&message_, fields->field(x->index() + 2), vector.z);
      return;
    }
    auto* field = Find(name);
    // The argument only chooses the type: number(int32()) reads a whole number. Strict reading
    // must not get past Give, because there is no value to return after it.
    auto number = [&]<class T>(T) {
      if (!isStrict) return XoqActionUtil::Parse<T>(text);
      const auto value = ParseNumber<T>(text);
      if (!value) Give("no number: " + text);
      return *value;
    };
    switch (field->cpp_type()) {
      case FieldDescriptor::CPPTYPE_STRING: return reflection_.SetString(&message_, field, text);
      case FieldDescriptor::CPPTYPE_INT32: return reflection_.SetInt32(&message_, field, number(int32()));
      case FieldDescriptor::CPPTYPE_FLOAT: return reflection_.SetFloat(&message_, field, number(float()));
      // Case and outer spaces don't matter, but only the word counts: " TRUE " is true, while 1 is
      // false.
      case FieldDescriptor::CPPTYPE_BOOL: return reflection_.SetBool(&message_, field, Lower(Trim(text)) == "true");
      default: break;
    }
    if (IsNumber(*field)) return reflection_.SetEnumValue(&message_, field, number(int32()));
    const auto* names = field->enum_type();
    // The reverse of TextOf: every value's designer name is compared with the text, case included,
    // so AttackFloor finds ATTACK_FLOOR.
    for (int i = 0; i < names->value_count(); i++)
      if (DesignerName(*names->value(i)) == text) return reflection_.SetEnum(&message_, field, names->value(i));
    // Text that is no such name may still be the number of a value; failing that, the field gets
    // 0, even in strict reading.
    reflection_.SetEnumValue(&message_, field, ParseNumber<int32>(text).value_or(0));
  }

  Message& message_;
  const google::protobuf::Reflection& reflection_ = *message_.GetReflection();
};

// The path has to contain .xml, as replacing that is what gives the packed form a file of its own.
void Save(const XmlDocument& document, const Message& message, const std::string& path) {
  ReplaceFile(path, document.ToText());
  ReplaceFile(Replace(path, ".xml", ".bin"), message.SerializeAsString());
}

// A file that can't be read leaves the document empty, so there is no root and the callers return
// null. The document is the caller's, who keeps it while using the node.
XmlNode LoadRoot(XmlDocument& document, const std::string& path, const char* root) {
  const auto text = ReadFile(path);
  if (text) document.Parse(*text);
  return document.Root(root);
}

}  // namespace

namespace EmissionFiles {

void SaveXML(const Data::XoqEmissionData& emission, const std::string& path) {
  // Record needs a message that it may change, and the one passed in is const.
  Data::XoqEmissionData copy = emission;
  XmlDocument document;
  const XmlNode root = document.AddRoot("Emission");
  Record record(copy);
  record.Write(kEmission, root);
  // Without buff data its attributes are left out altogether, rather than written with defaults.
  if (copy.has_buffareaitemdata()) Record(*copy.mutable_buffareaitemdata()).Write(kBuffArea, root);
  for (auto& list : kLists) {
    // The element is added even if the list has no items.
    XmlNode element = XmlNode(root).Add(list.element);
    record.ForItems(list.field, [&](const Record& item) { item.Write(list.columns, element.Add(list.item)); });
  }
  // The packed form comes from the whole message, so it also keeps fields that no table names.
  Save(document, emission, path);
}

void SaveXML(const Data::XoqEmissionGroupData& group, const std::string& path) {
  Data::XoqEmissionGroupData copy = group;
  XmlDocument document;
  XmlNode root = document.AddRoot("EmissionGroup");
  Record record(copy);
  record.Write(kGroup, root);
  // Groups have no list element: the items stand directly below the root.
  record.ForItems("datalist", [&](const Record& item) { item.Write(kGroupItem, root.Add("ele")); });
  Save(document, group, path);
}

Shared<Data::XoqEmissionData> EmissionFromXML(const std::string& path) {
  XmlDocument document;
  const XmlNode root = LoadRoot(document, path, "Emission");
  if (!root) return nullptr;
  auto emission = MakeShared<Data::XoqEmissionData>();
  // Must come before the strict reading of kBuffArea below, which keeps this camp if the file
  // names none.
  emission->mutable_buffareaitemdata()->set_camp(Data::CampENERMY);
  Record record(*emission);
  record.Read(kEmission, root, false);
  // This always creates the buff data, even if the file has none of its attributes. Saving such an
  // emission again therefore writes them.
  Record(*emission->mutable_buffareaitemdata()).Read(kBuffArea, root, true);
  // A missing element leaves its list empty. Children are read whatever they are called; the item
  // name matters only for writing.
  for (auto& list : kLists)
    if (const XmlNode element = root.Child(list.element))
      for (auto& item : element.Children()) record.Add(list.field).Read(list.columns, item, list.isStrict);
  return emission;
}

Shared<Data::XoqEmissionGroupData> GroupFromXML(const std::string& path) {
  XmlDocument document;
  const XmlNode root = LoadRoot(document, path, "EmissionGroup");
  if (!root) return nullptr;
  auto group = MakeShared<Data::XoqEmissionGroupData>();
  Record record(*group);
  record.Read(kGroup, root, false);
  // Replaces what kGroup has just read: the count is parsed as an int32 here, and text that
  // doesn't parse gives 0.
  group->set_randomcount(static_cast<float>(ParseNumber<int32>(root.Attribute("randomCount", "")).value_or(0)));
  for (auto& item : root.Children()) record.Add("datalist").Read(kGroupItem, item, false);
  return group;
}

void ConvertXml2Bin(const std::string& xmlPath, const std::string& binPath) {
  // The root element decides which kind it is, so a group is opened twice. If neither fits, an
  // existing packed file stays untouched.
  if (auto emission = EmissionFromXML(xmlPath))
    ReplaceFile(binPath, emission->SerializeAsString());
  else if (auto group = GroupFromXML(xmlPath))
    ReplaceFile(binPath, group->SerializeAsString());
}

void ConvertAll(const std::string& folder) {
  for (auto& file : std::filesystem::recursive_directory_iterator(folder)) {
    const std::string path = file.path().string();
    // Packed files written during the walk may turn up in it, but their ending keeps them out.
    // Each file is converted under a Guard of its own, labelled with its path.
    if (file.is_regular_file() && path.ends_with(".xml"))
      Guard(path.c_str(), [&] { ConvertXml2Bin(path, Replace(path, ".xml", ".bin")); });
  }
}

}  // namespace EmissionFiles

/*
 * Reads the definitions of emissions and of emission groups into two maps when it is constructed,
 * and launches groups by name from then on. LoadAll fills both maps, and the methods here only
 * read them later. Each Play method gets its group from CloneGroupProto, which hands out a copy;
 * those for fights go through Launch, the one for stories makes its own kind of group. A name
 * without a definition is reported and launches nothing.
 */
#include "battle/action/emissions/EmissionManager.h"

#include <cmath>

#include "battle/action/emissions/XoqEmissionGroup.h"
#include "battle/action/emissions/XoqPlotEmission.h"
#include "core/Xml.h"
#include "data/DataFiles.h"
#include "xml_data/data_XoqEmissionData.pb.h"
#include "xml_data/data_XoqEmissionGroupData.pb.h"

// A damaged file costs only what it describes.
template <class Message>
static void LoadAll(const std::string& kind, Map<std::string, Shared<const Message>>& definitions) {
  // The list holds bare file names: with kind "emission", an entry "a" is read from
  // /data/xml/Emissions/emission/a.xml.
  const std::string folder = "/data/xml/Emissions/" + kind + "/";
  XmlDocument list;
  CommonUtil::LoadXml(list, folder + "info.xml");
  const XmlNode root = list.Root("info");
  if (!root) {
    Console::Error("There is no list of emissions: " + folder + "info.xml");
    return;
  }
  for (auto& entry : root.Children()) {
    const std::string path = folder + entry.Text() + ".xml";
    Guard(path.c_str(), [&] {
      Shared<const Message> definition = CommonUtil::LoadBin<Message>(path);
      // The key is the name inside the message, not that of its file, so the two may differ. One
      // without a name is left out.
      if (!definition->name().empty()) definitions.Add(definition->name(), definition);
    });
  }
}

EmissionManager::EmissionManager() {
  LoadAll("emission", emissions_);
  LoadAll("emissionGroup", groups_);
}

Shared<const Data::XoqEmissionData> EmissionManager::GetEmissionData(const std::string& name) const {
  const auto* definition = emissions_.Find(name);
  // Never null, so callers can read its fields at once; those of an unknown emission have their
  // defaults.
  return definition ? *definition : MakeShared<const Data::XoqEmissionData>();
}

std::vector<int32> EmissionManager::GetEmissionGroupEffects(const std::vector<std::string>& groups) const {
  std::vector<int32> effects;
  for (auto& name : groups) {
    const auto* group = groups_.Find(name);
    // Unknown groups and emissions are passed over in silence, as this only gathers what to load.
    // An effect used twice is listed twice.
    if (!group) continue;
    for (auto& item : (*group)->datalist())
      if (const auto* emission = emissions_.Find(item.emissionname())) effects.push_back((*emission)->emiresid());
  }
  return effects;
}

Shared<Data::XoqEmissionGroupData> EmissionManager::CloneGroupProto(const std::string& name) const {
  const auto* group = groups_.Find(name);
  if (!group) {
    Console::Error("There is no group of emissions named " + name);
    return nullptr;
  }
  // The definition is shared by all launches, so the change below is made to a copy. A randomcount
  // of 2.7 becomes 2 there.
  auto copy = MakeShared<Data::XoqEmissionGroupData>(**group);
  copy->set_randomcount(std::trunc(copy->randomcount()));
  return copy;
}

Handle<XoqEmissionGroup> EmissionManager::Launch(Handle<EntityBase> attacker, Handle<EntityBase> defender,
                                                 const std::string& name, const std::string& param) const {
  auto group = CloneGroupProto(name);
  // Null tells the callers that there is no such group; those that set something on the group must
  // test for it.
  return group ? XoqEmissionGroup::Create(attacker, defender, group, param) : nullptr;
}

void EmissionManager::PlayEmissionGroup(Handle<EntityBase> attacker, Handle<EntityBase> defender,
                                        const std::string& name, const std::string& param) {
  Launch(attacker, defender, name, param);
}

void EmissionManager::PlayEmissionGroupByEmission(Handle<EntityBase> attacker, Handle<EntityBase> defender,
                                                  const std::string& name, const std::string& param,
                                                  Vector3 emissionPos, Vector3 emissionForward, Vector3 launchPos,
                                                  Vector3 launchForward) {
  if (auto group = Launch(attacker, defender, name, param))
    group->StartFromEmission({emissionPos, emissionForward}, {launchPos, launchForward});
}

Handle<XoqEmissionGroup> EmissionManager::PlayEmissionGroupByBuff(Handle<EntityBase> attacker,
                                                                  Handle<EntityBase> defender,
                                                                  const std::string& name) {
  // An empty name means no emission here and stays quiet, while CloneGroupProto would report it as
  // an error.
  if (name.empty()) return nullptr;
  auto group = Launch(attacker, defender, name, "");
  if (group) group->creatByBuff = true;
  return group;
}

void EmissionManager::PlayEmissionGroupByEntry(Handle<EntityBase> attacker, Handle<EntityBase> defender,
                                               const std::vector<std::string>& info, Shared<EntryItem> entry) {
  // The name is required: at() throws on an empty list. The second entry may be left out.
  auto group = Launch(attacker, defender, info.at(0), "");
  if (group && info.size() > 1 && info[1] == "1") group->entryItem = entry;
}

void EmissionManager::PlayPlotEmissionGroup(Handle<SceneObject> from, Handle<SceneObject> to, const std::string& name,
                                            const std::string& param) {
  if (name.empty()) return;
  if (auto group = CloneGroupProto(name)) XoqPlotEmissionGroup::Create(from, to, group, param);
}

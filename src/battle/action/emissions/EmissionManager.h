#pragma once
#include <string>
#include <vector>

#include "Forward.h"
#include "core/Singletons.h"

class EntityBase;
class XoqEmissionGroup;
struct EntryItem;

// Launches what flies through a fight. Of several definitions with one name the first counts.
class EmissionManager {
 public:
  EmissionManager();
  static Ptr<EmissionManager> Instance() { return Singleton<EmissionManager>::Instance(); }

  Shared<const Data::XoqEmissionData> GetEmissionData(const std::string& name) const;  // an empty one for other names
  bool GetEmissionGroupData(const std::string& name) const { return groups_.contains(name); }
  std::vector<int32> GetEmissionGroupEffects(const std::vector<std::string>& groups) const;  // to load beforehand

  void PlayEmissionGroup(Handle<EntityBase> attacker, Handle<EntityBase> defender, const std::string& name,
                         const std::string& param);
  // Where an emission is, and where that was launched.
  void PlayEmissionGroupByEmission(Handle<EntityBase> attacker, Handle<EntityBase> defender, const std::string& name,
                                   const std::string& param, Vector3 emissionPos, Vector3 emissionForward,
                                   Vector3 launchPos, Vector3 launchForward);
  Handle<XoqEmissionGroup> PlayEmissionGroupByBuff(Handle<EntityBase> attacker, Handle<EntityBase> defender,
                                                   const std::string& name);
  // The group's name, and "1" if its emissions are to end with the affix.
  void PlayEmissionGroupByEntry(Handle<EntityBase> attacker, Handle<EntityBase> defender,
                                const std::vector<std::string>& info, Shared<EntryItem> entry);
  // Harmless ones, for stories.
  void PlayPlotEmissionGroup(Handle<SceneObject> from, Handle<SceneObject> to, const std::string& name,
                             const std::string& param);

 private:
  Shared<Data::XoqEmissionGroupData> CloneGroupProto(const std::string& name) const;  // absent: there is none
  Handle<XoqEmissionGroup> Launch(Handle<EntityBase> attacker, Handle<EntityBase> defender, const std::string& name,
                                  const std::string& param) const;

  Map<std::string, Shared<const Data::XoqEmissionData>> emissions_;
  Map<std::string, Shared<const Data::XoqEmissionGroupData>> groups_;
};

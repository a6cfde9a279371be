/*
 * Builds an effect by reading its bytes strictly from front to back. Each Read takes its value off
 * the front of bytes_, so the order of the calls is the format itself, and one value too many or
 * too few shifts everything behind it. Build borrows the particle systems, finds an object for
 * each node, links the nodes, and then reads poses and settings. Settings go through ReadValue,
 * which picks the reading by the field's type and calls itself for records and lists. Input that
 * can't be right goes to Give.
 */
#include "fx/particles/ParticleFile.h"

#include <cstring>
#include <limits>

#include "engine/render/Mesh.h"
#include "engine/render/ParticleSystem.h"
#include "engine/render/Texture.h"
#include "engine/scene/SceneObject.h"
#include "fx/particles/PSManager.h"
#include "fx/particles/PSPlayer.h"

// --- nodes ---

void ParticleFile::Build() {
  struct Node {
    int32 parent = -1;
    Handle<SceneObject> object;
    Handle<ParticleSystem> system;
  };
  const size_t count = Count();
  // This second count is that of the borrowed systems. They are recorded before the nodes are
  // read, because GetPS looks them up there.
  for (size_t pooled = Count(); pooled-- > 0;) {
    // Needs its own statement: C++ leaves open in which order the arguments of one call are
    // evaluated.
    const int32 node = Read<int32>();
    player_.RecordPS(node, PSManager::Instance()->Get(Read<bool>()));
  }
  std::vector<Node> nodes(count);
  for (size_t i = 0; i < count; i++) {
    Node& node = nodes[i];
    node.parent = Read<int32>();
    // Of three nodes, 2 is the highest parent allowed. A negative one means no parent.
    if (node.parent >= static_cast<int32>(count)) Give("an effect's node below one that isn't there");
    const int32 number = static_cast<int32>(i);
    if (Read<bool>())
      node.object = (node.system = player_.GetPS(number))->object;
    else
      node.object = player_.refObj.Get(number);
    if (!node.object) Give("an effect without one of its objects");
  }
  // A loop of its own, since a parent may have a higher number than its child and all objects must
  // be known first. Node 0 keeps the parent that it has.
  for (size_t i = 1; i < count; i++) {
    nodes[i].object->SetSiblingIndex(i);
    nodes[i].object->SetParent(nodes[i].parent < 0 ? nullptr : nodes[static_cast<size_t>(nodes[i].parent)].object);
  }
  for (size_t i = 0; i < count; i++) {
    auto& [parent, object, system] = nodes[i];
    object->localPosition = Read<Vector3>();
    object->localScale = Read<Vector3>();
    object->SetLocalEulerAngles(Read<Vector3>());
    // The stored pose of node 0 doesn't count, but it has to be read to reach what follows.
    if (i == 0) object->ResetLocalPose();
    if (!system) continue;
    Read(*system);
    auto& main = system->main;
    constexpr float kForever = 9999;
    // Longer lifetimes are made endless: 10000 becomes infinity, while 9999 stays.
    if (main.startLifetime.constantMax > kForever)
      main.startLifetime.constantMax = main.startLifetimeMultiplier = std::numeric_limits<float>::infinity();
  }
}

// --- values ---

template <class T>
T ParticleFile::Read() {
  // Checked before the copy, which would otherwise read past the end.
  if (bytes_.size() < sizeof(T)) Give("an effect's file ends too early");
  T value;
  // A bool is tested instead of copied, since a byte other than 0 or 1 isn't a valid bool. Other
  // values are copied bytewise because they needn't be aligned in the file.
  if constexpr (std::is_same_v<T, bool>)
    value = bytes_[0] != 0;
  else
    std::memcpy(&value, bytes_.data(), sizeof(T));
  bytes_.remove_prefix(sizeof(T));
  return value;
}

size_t ParticleFile::Count() {
  const int32 count = Read<int32>();
  // Takes an entry to need at least one byte: with 20 bytes left, a count of 21 is refused before
  // anything is allocated for it.
  if (count < 0 || static_cast<size_t>(count) > bytes_.size()) Give("an effect's file with an impossible count");
  return static_cast<size_t>(count);
}

AnimationCurve ParticleFile::ReadKeys() {
  AnimationCurve curve;
  // A missing curve is stored as this flag alone and comes out without keys.
  if (!Read<bool>()) return curve;
  curve.wrapBefore = Read<int32>();
  curve.wrapBehind = Read<int32>();
  for (size_t left = Count(); left-- > 0;) {
    auto& key = curve.keys.emplace_back();
    for (float* value : {&key.time, &key.value, &key.inTangent, &key.outTangent, &key.inWeight, &key.outWeight})
      *value = Read<float>();
    key.weightedMode = Read<int32>();
  }
  return curve;
}

Gradient ParticleFile::ReadGradient() {
  Gradient gradient;
  gradient.mode = Read<int32>();
  // Zero or less gives no keys; a count that is too large runs into the end check of Read.
  for (int32 left = Read<int32>(); left > 0; left--) {
    const float time = Read<float>();
    gradient.colorKeys.push_back({time, Read<Color>()});
  }
  for (int32 left = Read<int32>(); left > 0; left--) {
    const float time = Read<float>();
    gradient.alphaKeys.push_back({time, Read<float>()});
  }
  return gradient;
}

// The largest of two also stands behind them, and that counts.
void ParticleFile::Read(MinMaxCurve& curve) {
  curve.mode = Read<int32>();
  curve.multiplier = Read<float>();
  // The result is dropped, but the bytes must be passed over. The same goes for the other reads
  // here whose value isn't used.
  ReadKeys();
  curve.curveMin = ReadKeys();
  Read<float>();
  curve.constantMin = Read<float>();
  curve.constantMax = Read<float>();
  curve.curveMax = ReadKeys();
}
void ParticleFile::Read(MinMaxGradient& gradient) {
  // A flag stands before each gradient; if it is false, no gradient follows and the result is
  // empty.
  auto read = [this] { return Read<bool>() ? std::optional(ReadGradient()) : std::nullopt; };
  gradient.mode = Read<int32>();
  read();
  gradient.gradientMin = read();
  Read<Color>();
  gradient.colorMin = Read<Color>();
  gradient.colorMax = Read<Color>();
  gradient.gradientMax = read();
}

void ParticleFile::Read(Particles::Burst& burst) {
  burst.time = Read<float>();
  Read(burst.count);
  // These whole numbers replace the constants that the curve has just read.
  burst.count.constantMin = Read<int16>();
  burst.count.constantMax = Read<int16>();
  burst.cycleCount = Read<int32>();
  burst.repeatInterval = Read<float>();
  burst.probability = Read<float>();
  // A cycle count of 0 passes, an interval of 0 doesn't.
  if (burst.cycleCount < 0 || burst.repeatInterval <= 0 || burst.probability < 0 || burst.probability > 1)
    Give("an effect with an impossible burst");
}

void ParticleFile::ReadReference(const FieldType& type, void* value) {
  const int32 index = Read<int32>();
  // Cleared first, so that an index that fits nothing leaves no old reference behind.
  type.set(value, nullptr);
  auto take = [&]<class T>(const std::vector<Handle<T>>& list) {
    // Says whether the type matches, not whether the index does. A material with a bad index thus
    // stays null and isn't looked up among the objects.
    if (*type.type != typeid(T)) return false;
    if (index >= 0 && static_cast<size_t>(index) < list.size()) type.set(value, list[static_cast<size_t>(index)].Get());
    return true;
  };
  const auto& resources = player_.refRes;
  if (take(resources.matLst) || take(resources.meshLst) || take(resources.txLst) || take(resources.tex2DLst) ||
      take(resources.tex3DLst) || take(resources.spriteLst) || take(resources.flareLst))
    return;
  auto object = player_.refObj.Get(index);
  // The field may want the object itself; if not, the first of its components that fits is taken.
  if (!object || type.set(value, object.Get())) return;
  for (Component* component : object->Components())
    if (type.set(value, component)) return;
}

void ParticleFile::ReadValue(const FieldType& type, void* value) {
  // These types have a stored form of their own and must be caught before the switch, which would
  // go by their kind.
  if (*type.type == typeid(MinMaxCurve)) return Read(*static_cast<MinMaxCurve*>(value));
  if (*type.type == typeid(MinMaxGradient)) return Read(*static_cast<MinMaxGradient*>(value));
  if (*type.type == typeid(Particles::Burst)) return Read(*static_cast<Particles::Burst*>(value));
  // Mode 1 is followed by a list of curves, mode 2 by a colour, and other modes by nothing.
  if (*type.type == typeid(Particles::CustomData::Stream)) {
    auto& stream = *static_cast<Particles::CustomData::Stream*>(value);
    stream.mode = Read<int32>();
    if (stream.mode == 1) ReadValue(TypeOf<std::vector<MinMaxCurve>>(), &stream.vector);
    if (stream.mode == 2) Read(stream.color);
    return;
  }
  switch (type.kind) {
    case FieldType::Bool: *static_cast<bool*>(value) = Read<bool>(); break;
    case FieldType::Int32: *static_cast<int32*>(value) = Read<int32>(); break;
    case FieldType::Float: *static_cast<float*>(value) = Read<float>(); break;
    case FieldType::Reference: ReadReference(type, value); break;
    case FieldType::Record:
      for (auto& field : FieldsOf(type, value)) ReadValue(field.type, field.value);
      break;
    case FieldType::List: {
      const size_t count = Count();
      // Items have to exist before they are read, as ReadValue fills them in place.
      type.resize(value, count);
      for (size_t i = 0; i < count; i++) ReadValue(*type.item, type.at(value, i));
      break;
    }
    default: Give("an effect's file can't hold such a value");
  }
}

// --- particle systems ---

// Nothing follows in a part that is switched off; only that of noise is always whole.
template <class Part>
void ParticleFile::ReadPart(Part& part) {
  // A borrowed system may still have the settings of its last effect; without this they would
  // survive in a part that is switched off.
  part = Part();
  for (auto& field : FieldsOf(part)) {
    ReadValue(field.type, field.value);
    // Tested after each field, so a part that lists enabled first ends after that single value
    // when it is off. Parts without such a member are read whole.
    if constexpr (requires { part.enabled; })
      if (!part.enabled && !std::is_same_v<Part, Particles::Noise>) return;
  }
}

void ParticleFile::ReadPart(Particles::SubEmitters& part) {
  part = {};
  part.enabled = Read<bool>();
  if (!part.enabled) return;
  for (size_t left = Count(); left-- > 0;) {
    const int32 node = Read<int32>();
    // Nothing else is stored for such an entry: nodes 4, -1, 6 give two entries.
    if (node < 0) continue;
    auto& entry = part.entries.emplace_back();
    // May be a node that comes later in the file, since Build has recorded all systems before it
    // reads settings.
    entry.system = player_.GetPS(node);
    entry.type = Read<int32>();
    entry.properties = Read<int32>();
    entry.emitProbability = Read<float>();
  }
}

void ParticleFile::Read(ParticleSystem& system) {
  if (system.IsPlaying()) Give("a particle system that plays can't be built: " + system.object->name);
  system.object->SetActive(Read<bool>());
  system.useAutoRandomSeed = Read<bool>();
  // A seed is stored only if the system doesn't choose its own.
  if (!system.useAutoRandomSeed) system.randomSeed = Read<uint32>();
  ReadPart(system.main);
  ReadPart(system.shape);
  ReadPart(system.emission);
  ReadPart(system.customData);
  ReadPart(system.trails);
  ReadPart(system.noise);
  ReadPart(system.lights);
  ReadPart(system.textureSheetAnimation);
  ReadPart(system.subEmitters);
  ReadPart(system.trigger);
  ReadPart(system.collision);
  ReadPart(system.externalForces);
  ReadPart(system.rotationBySpeed);
  ReadPart(system.rotationOverLifetime);
  ReadPart(system.sizeBySpeed);
  ReadPart(system.sizeOverLifetime);
  ReadPart(system.colorBySpeed);
  ReadPart(system.colorOverLifetime);
  ReadPart(system.forceOverLifetime);
  ReadPart(system.inheritVelocity);
  ReadPart(system.limitVelocityOverLifetime);
  ReadPart(system.velocityOverLifetime);
  Read(*system.object->GetOrAdd<ParticleSystemRenderer>());
}

void ParticleFile::Read(ParticleSystemRenderer& renderer) {
  // The fold over the comma runs from left to right, so the values are read in the order in which
  // the calls below name them.
  auto read = [this](auto&... values) { (ReadValue(TypeOf<std::decay_t<decltype(values)>>(), &values), ...); };
  renderer.SetEnabled(Read<bool>());
  if (!renderer.Enabled()) return;
  enum { Stretch = 1, Meshes = 4, None = 5 };
  read(renderer.renderMode);
  const int32 mode = renderer.renderMode;
  if (mode != None)
    read(renderer.normalDirection, renderer.sortMode, renderer.sortingFudge, renderer.minParticleSize,
         renderer.maxParticleSize, renderer.alignment, renderer.flip, renderer.allowRoll, renderer.pivot);
  read(renderer.maskInteraction, renderer.enableGPUInstancing);
  if (mode == Stretch) read(renderer.cameraVelocityScale, renderer.velocityScale, renderer.lengthScale);
  read(renderer.receiveShadows, renderer.shadowCastingMode, renderer.shadowBias, renderer.motionVectorMode);
  read(renderer.sortingLayer, renderer.sortingOrder, renderer.lightProbeUsage, renderer.reflectionProbeUsage);
  // The flag has to be the left operand: it is in the file for each mode, and && would skip
  // reading it if the mode were tested first.
  if (Read<bool>() && mode != None) read(renderer.vertexStreams);
  Handle<Material> material;
  Handle<Mesh> mesh;
  // Material and mesh go into locals because the renderer takes them in another form.
  read(material, renderer.trailMaterial, mesh, renderer.probeAnchor);
  renderer.SetMaterial(material);
  renderer.meshes = {mesh};
  // The single mesh above is stored in each mode; here a list follows that replaces it.
  if (mode == Meshes) read(renderer.meshes);
}

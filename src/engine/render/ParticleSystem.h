#pragma once
#include <optional>
#include <vector>

#include "engine/render/Renderer.h"

class ParticleSystem;
class Texture2D;

// A value over time: a number, a curve, or something random between two of them.
struct MinMaxCurve {
  int32 mode = 0;  // 0 constant, 1 curve, 2 two curves, 3 two constants
  float multiplier = 1;
  AnimationCurve curveMax, curveMin;
  float constantMax = 0, constantMin = 0;  // one constant is the largest

  MinMaxCurve() = default;
  MinMaxCurve(float constant) : constantMax(constant) {}
  void Fields(FieldList& f);
};

struct MinMaxGradient {
  int32 mode = 0;  // 0 colour, 1 gradient, 2 two colours, 3 two gradients, 4 random colour
  std::optional<Gradient> gradientMax, gradientMin;
  Color colorMax, colorMin;  // one colour is the largest

  MinMaxGradient() = default;
  MinMaxGradient(Color color) : colorMax(color) {}
  void Fields(FieldList& f);
};

// The settings of a particle system, part by part. All are only kept. Each part lists its fields in the order in which
// effect files store them, `enabled` first. A multiplier scales the curve of the same name.
namespace Particles {

struct Burst {
  float time = 0;
  MinMaxCurve count = 30;
  int32 cycleCount = 1;
  float repeatInterval = 0.01f;
  float probability = 1;
  void Fields(FieldList& f);
};

struct Main {
  float duration = 5;
  bool playOnAwake = true;
  float startRotationYMultiplier = 1;
  MinMaxCurve startRotationZ;
  float startRotationZMultiplier = 1;
  float flipRotation = 0;
  MinMaxGradient startColor;
  MinMaxCurve gravityModifier;
  float gravityModifierMultiplier = 1;
  int32 simulationSpace = 0;  // 0 local, 1 world, 2 custom
  MinMaxCurve startRotationY;
  bool useUnscaledTime = false;
  int32 scalingMode = 1;  // 0 hierarchy, 1 local, 2 shape
  int32 maxParticles = 1000;
  int32 emitterVelocityMode = 0;  // 0 transform, 1 rigid body
  int32 stopAction = 0;           // 0 none, 1 disable, 2 destroy, 3 callback
  int32 cullingMode = 0;          // 0 automatic, 1 pause and catch up, 2 pause, 3 always simulate
  int32 ringBufferMode = 0;       // 0 off, 1 pause until replaced, 2 loop until replaced
  float simulationSpeed = 1;
  float startRotationXMultiplier = 1;
  MinMaxCurve startRotationX;
  float startRotationMultiplier = 1;
  bool loop = true;
  bool prewarm = false;
  MinMaxCurve startDelay;
  float startDelayMultiplier = 1;
  MinMaxCurve startLifetime = 5;
  float startLifetimeMultiplier = 1;
  MinMaxCurve startSpeed = 5;
  float startSpeedMultiplier = 1;
  bool startSize3D = false;
  MinMaxCurve startSize = 1;
  float startSizeMultiplier = 1;
  MinMaxCurve startSizeX = 1;
  float startSizeXMultiplier = 1;
  MinMaxCurve startSizeY = 1;
  float startSizeYMultiplier = 1;
  MinMaxCurve startSizeZ = 1;
  float startSizeZMultiplier = 1;
  bool startRotation3D = false;
  MinMaxCurve startRotation;
  Vector2 ringBufferLoopRange{0, 1};
  void Fields(FieldList& f);
};

struct Shape {
  bool enabled = true;
  bool useMeshColors = true;
  float normalOffset = 0;
  int32 meshSpawnMode = 0;  // of this and the other spawn modes: 0 random, 1 loop, 2 back and forth, 3 burst spread
  float meshSpawnSpread = 0;
  MinMaxCurve meshSpawnSpeed = 1;
  float meshSpawnSpeedMultiplier = 1;
  float arc = 360;
  int32 arcMode = 0;
  float arcSpread = 0;
  int32 meshMaterialIndex = 0;
  MinMaxCurve arcSpeed = 1;
  float donutRadius = 0.2f;
  Vector3 position, rotation, scale{1, 1, 1};
  int32 textureClipChannel = 3;  // 0 red, 1 green, 2 blue, 3 alpha
  float textureClipThreshold = 0;
  bool textureColorAffectsParticles = true, textureAlphaAffectsParticles = true;
  float arcSpeedMultiplier = 1;
  bool useMeshMaterialIndex = false;
  // 0 sphere, 1 its shell, 2 hemisphere, 3 its shell, 4 cone, 5 box, 6 mesh, 7 cone shell, 8 cone volume, 9 its shell,
  // 10 circle, 11 its edge, 12 single-sided edge, 13 mesh renderer, 14 skinned mesh renderer, 15 box shell, 16 box
  // edge, 17 donut, 18 rectangle, 19 sprite, 20 sprite renderer
  int32 shapeType = 4;
  float randomDirectionAmount = 0, sphericalDirectionAmount = 0, randomPositionAmount = 0;
  bool alignToDirection = false;
  float radius = 1;
  int32 radiusMode = 0;
  float radiusSpread = 0;
  MinMaxCurve radiusSpeed = 1;
  float radiusSpeedMultiplier = 1;
  float radiusThickness = 1;
  float angle = 25;
  float length = 5;
  Vector3 boxThickness;
  int32 meshShapeType = 0;  // 0 vertex, 1 edge, 2 triangle
  bool textureBilinearFiltering = false;
  int32 textureUVChannel = 0;
  Handle<Texture2D> texture;
  Handle<SpriteAsset> sprite;
  Handle<Mesh> mesh;
  Handle<SpriteRenderer> spriteRenderer;
  Handle<MeshRenderer> meshRenderer;
  Handle<SkinnedMeshRenderer> skinnedMeshRenderer;
  void Fields(FieldList& f);
};

struct Emission {
  bool enabled = true;
  MinMaxCurve rateOverTime = 10;
  float rateOverTimeMultiplier = 1;
  MinMaxCurve rateOverDistance;
  float rateOverDistanceMultiplier = 1;
  std::vector<Burst> bursts;
  void Fields(FieldList& f);
};

struct CustomData {
  struct Stream {
    int32 mode = 0;  // 0 off, 1 vector, 2 colour
    std::vector<MinMaxCurve> vector;
    MinMaxGradient color;
    void Fields(FieldList& f);
  };
  bool enabled = false;
  Stream first, second;
  void Fields(FieldList& f);
};

struct Trails {
  bool enabled = false;
  float shadowBias = 0.5f;
  int32 ribbonCount = 1;
  bool generateLightingData = false;
  MinMaxGradient colorOverTrail;
  float widthOverTrailMultiplier = 1;
  MinMaxCurve widthOverTrail = 1;
  MinMaxGradient colorOverLifetime;
  bool inheritParticleColor = true;
  bool splitSubEmitterRibbons = false;
  bool sizeAffectsLifetime = false;
  bool dieWithParticles = true;
  bool worldSpace = false;
  int32 textureMode = 0;  // 0 stretch, 1 tile, 2 distribute by segment, 3 repeat by segment
  float minVertexDistance = 0.2f;
  float lifetimeMultiplier = 1;
  MinMaxCurve lifetime = 1;
  float ratio = 1;
  int32 mode = 0;  // 0 for each particle, 1 ribbon
  bool sizeAffectsWidth = true;
  bool attachRibbonsToTransform = false;
  void Fields(FieldList& f);
};

struct Noise {
  bool enabled = false;
  MinMaxCurve positionAmount = 1;
  float remapZMultiplier = 1;
  MinMaxCurve remapZ;
  float remapYMultiplier = 1;
  MinMaxCurve remapY;
  float remapXMultiplier = 1;
  MinMaxCurve remapX;
  float remapMultiplier = 1;
  MinMaxCurve remap;
  bool remapEnabled = false;
  float scrollSpeedMultiplier = 1;
  MinMaxCurve scrollSpeed;
  int32 quality = 2;  // 0 low, 1 medium, 2 high
  float octaveScale = 2;
  float octaveMultiplier = 0.5f;
  int32 octaveCount = 1;
  bool damping = true;
  float frequency = 0.5f;
  float strengthZMultiplier = 1;
  MinMaxCurve strengthZ = 1;
  float strengthYMultiplier = 1;
  MinMaxCurve strengthY = 1;
  float strengthXMultiplier = 1;
  MinMaxCurve strengthX = 1;
  float strengthMultiplier = 1;
  MinMaxCurve strength = 1;
  bool separateAxes = false;
  MinMaxCurve rotationAmount, sizeAmount;
  void Fields(FieldList& f);
};

struct Lights {
  bool enabled = false;
  float ratio = 0;
  bool useRandomDistribution = true;
  bool useParticleColor = true;
  bool sizeAffectsRange = true;
  bool alphaAffectsIntensity = true;
  MinMaxCurve range = 1;
  float rangeMultiplier = 1;
  MinMaxCurve intensity = 1;
  float intensityMultiplier = 1;
  int32 maxLights = 20;
  Handle<Component> light;
  void Fields(FieldList& f);
};

struct TextureSheetAnimation {
  bool enabled = false;
  int32 tilesX = 1;
  int32 uvChannelMask = -1;  // 1 UV0, 2 UV1, 4 UV2, 8 UV3
  int32 rowIndex = 0;
  int32 cycleCount = 1;
  float startFrameMultiplier = 1;
  MinMaxCurve startFrame;
  float frameOverTimeMultiplier = 1;
  MinMaxCurve frameOverTime;
  int32 rowMode = 1;    // 0 custom, 1 random, 2 mesh index
  int32 animation = 0;  // 0 whole sheet, 1 single row
  int32 tilesY = 1;
  Vector2 speedRange{0, 1};
  float fps = 30;
  int32 timeMode = 0;  // 0 lifetime, 1 speed, 2 frames a second
  int32 mode = 0;      // 0 grid, 1 sprites
  float flipV = 0, flipU = 0;
  std::vector<Handle<SpriteAsset>> sprites;
  void Fields(FieldList& f);
};

struct SubEmitters {
  struct Entry {
    Handle<ParticleSystem> system;
    int32 type = 0;        // 0 birth, 1 collision, 2 death, 3 trigger, 4 manual
    int32 properties = 0;  // inherited: 1 colour, 2 size, 4 rotation, 8 lifetime, 16 duration
    float emitProbability = 1;
    void Fields(FieldList& f);
  };
  bool enabled = false;
  std::vector<Entry> entries;
  void Fields(FieldList& f);
};

struct Trigger {
  bool enabled = false;
  int32 inside = 1, outside = 0, enter = 0, exit = 0;  // 0 ignore, 1 kill, 2 callback
  float radiusScale = 1;
  std::vector<Handle<Component>> colliders;
  void Fields(FieldList& f);
};

struct Collision {
  bool enabled = false;
  float maxKillSpeed = 10000;
  bool multiplyColliderForceByParticleSize = false;
  bool multiplyColliderForceByParticleSpeed = false;
  bool multiplyColliderForceByCollisionAngle = true;
  float colliderForce = 0;
  bool sendCollisionMessages = false;
  float radiusScale = 1;
  float voxelSize = 0.5f;
  int32 quality = 0;  // 0 high, 1 medium, 2 low
  int32 maxCollisionShapes = 256;
  bool enableDynamicColliders = true;
  int32 collidesWith = -1;  // layers
  float minKillSpeed = 0;
  float lifetimeLossMultiplier = 1;
  MinMaxCurve lifetimeLoss;
  float bounceMultiplier = 1;
  MinMaxCurve bounce = 1;
  float dampenMultiplier = 1;
  MinMaxCurve dampen;
  int32 mode = 0;  // 0 in space, 1 in a plane
  int32 type = 0;  // 0 planes, 1 world
  std::vector<Handle<SceneObject>> planes;
  void Fields(FieldList& f);
};

struct ExternalForces {
  bool enabled = false;
  float multiplier = 1;
  MinMaxCurve multiplierCurve = 1;
  int32 influenceFilter = 0;  // 0 layers, 1 list, 2 both
  int32 influenceMask = -1;
  std::vector<Handle<Component>> influences;
  void Fields(FieldList& f);
};

// Of rotation by speed and over lifetime.
struct Axes {
  MinMaxCurve x;
  float xMultiplier = 1;
  MinMaxCurve y;
  float yMultiplier = 1;
  MinMaxCurve z;
  float zMultiplier = 1;
  bool separateAxes = false;
  void Fields(FieldList& f);
};
struct RotationBySpeed : Axes {
  bool enabled = false;
  Vector2 range{0, 1};
  void Fields(FieldList& f);
};
struct RotationOverLifetime : Axes {
  bool enabled = false;
  void Fields(FieldList& f);
};
struct SizeBySpeed : Axes {
  bool enabled = false;
  MinMaxCurve size = 1;
  float sizeMultiplier = 1;
  Vector2 range{0, 1};
  void Fields(FieldList& f);
};
struct SizeOverLifetime : Axes {
  bool enabled = false;
  MinMaxCurve size = 1;
  float sizeMultiplier = 1;
  void Fields(FieldList& f);
};

struct ColorBySpeed {
  bool enabled = false;
  MinMaxGradient color;
  Vector2 range{0, 1};
  void Fields(FieldList& f);
};
struct ColorOverLifetime {
  bool enabled = false;
  MinMaxGradient color;
  void Fields(FieldList& f);
};

struct ForceOverLifetime {
  bool enabled = false;
  MinMaxCurve x, y, z;
  float xMultiplier = 1, yMultiplier = 1, zMultiplier = 1;
  int32 space = 0;  // 0 local, 1 world, 2 custom
  bool randomized = false;
  void Fields(FieldList& f);
};

struct InheritVelocity {
  bool enabled = false;
  int32 mode = 0;  // 0 initial, 1 current
  MinMaxCurve curve;
  float curveMultiplier = 1;
  void Fields(FieldList& f);
};

struct LimitVelocityOverLifetime {
  bool enabled = false;
  MinMaxCurve limitX = 1;
  float limitXMultiplier = 1;
  MinMaxCurve limitY = 1;
  float limitYMultiplier = 1;
  MinMaxCurve limitZ = 1;
  float limitZMultiplier = 1;
  MinMaxCurve limit = 1;
  float limitMultiplier = 1;
  float dampen = 0;
  bool separateAxes = false;
  int32 space = 0;  // 0 local, 1 world, 2 custom
  MinMaxCurve drag;
  float dragMultiplier = 1;
  bool multiplyDragByParticleSize = true, multiplyDragByParticleVelocity = true;
  void Fields(FieldList& f);
};

struct VelocityOverLifetime {
  bool enabled = false;
  MinMaxCurve speedModifier = 1;
  float radialMultiplier = 1;
  MinMaxCurve radial;
  float orbitalOffsetZMultiplier = 1, orbitalOffsetYMultiplier = 1, orbitalOffsetXMultiplier = 1;
  MinMaxCurve orbitalOffsetZ, orbitalOffsetY, orbitalOffsetX;
  float orbitalZMultiplier = 1, orbitalYMultiplier = 1, orbitalXMultiplier = 1;
  MinMaxCurve orbitalZ, orbitalY, orbitalX;
  float zMultiplier = 1, yMultiplier = 1, xMultiplier = 1;
  MinMaxCurve z, y, x;
  float speedModifierMultiplier = 1;
  int32 space = 0;  // 0 local, 1 world, 2 custom
  void Fields(FieldList& f);
};

}  // namespace Particles

// Sparks, smoke and the like. It knows whether it plays; the particles themselves don't exist here.
class ParticleSystem final : public Component {
 public:
  bool useAutoRandomSeed = true;
  uint32 randomSeed = 0;

  // In the order in which effect files store them.
  Particles::Main main;
  Particles::Shape shape;
  Particles::Emission emission;
  Particles::CustomData customData;
  Particles::Trails trails;
  Particles::Noise noise;
  Particles::Lights lights;
  Particles::TextureSheetAnimation textureSheetAnimation;
  Particles::SubEmitters subEmitters;
  Particles::Trigger trigger;
  Particles::Collision collision;
  Particles::ExternalForces externalForces;
  Particles::RotationBySpeed rotationBySpeed;
  Particles::RotationOverLifetime rotationOverLifetime;
  Particles::SizeBySpeed sizeBySpeed;
  Particles::SizeOverLifetime sizeOverLifetime;
  Particles::ColorBySpeed colorBySpeed;
  Particles::ColorOverLifetime colorOverLifetime;
  Particles::ForceOverLifetime forceOverLifetime;
  Particles::InheritVelocity inheritVelocity;
  Particles::LimitVelocityOverLifetime limitVelocityOverLifetime;
  Particles::VelocityOverLifetime velocityOverLifetime;

  void Play(bool withBelow = true);
  void Stop(bool withBelow = true, bool clear = false);  // clear: what still flies goes at once
  bool IsPlaying() const { return isPlaying_; }
  int32 Appearances() const { return appearances_; }  // so far: each begins without what flew in the one before

  void OnEnable() override;
  void OnDisable() override { isPlaying_ = false; }
  void Fields(FieldList& f) override;

 private:
  bool isPlaying_ = false;
  int32 appearances_ = 0;
};

class ParticleSystemRenderer final : public Renderer {
 public:
  int32 renderMode = 0;  // 0 billboard, 1 stretch, 2 horizontal billboard, 3 vertical billboard, 4 mesh, 5 none
  float normalDirection = 1;
  int32 sortMode = 0;  // 0 none, 1 by distance, 2 oldest in front, 3 youngest in front
  float sortingFudge = 0;
  float minParticleSize = 0, maxParticleSize = 0.5f;
  int32 alignment = 0;  // 0 view, 1 world, 2 local, 3 facing, 4 velocity
  Vector3 flip;
  bool allowRoll = true;
  Vector3 pivot;
  int32 maskInteraction = 0;  // 0 none, 1 visible inside the mask, 2 outside
  bool enableGPUInstancing = true;
  float cameraVelocityScale = 0, velocityScale = 0, lengthScale = 2;
  float shadowBias = 0;
  int32 motionVectorMode = 1;  // 0 camera, 1 object, 2 none
  std::vector<int32> vertexStreams;
  Handle<Material> trailMaterial;
  std::vector<Handle<Mesh>> meshes;
  void Fields(FieldList& f) override;
};

/*
 * Switches particle effects on and off and hands their many settings by name to a FieldList;
 * nothing here moves or draws a particle. Playing is just a flag, which Play and Stop can set for
 * the systems below as well. The rest is field lists: LIST takes the names from the spelling of
 * its arguments and passes the same arguments on as values, so a name and its member can't drift
 * apart. Types that extend Renderer or Axes call the Fields of that base for its share.
 */
#include "engine/render/ParticleSystem.h"

#include "engine/render/Mesh.h"
#include "engine/render/Texture.h"
#include "engine/scene/SceneObject.h"
#include "lang/Text.h"

void ParticleSystem::OnEnable() {
  // Counts each enabling, also when playOnAwake is off and nothing is started.
  appearances_++;
  // Without playOnAwake the flag is left as it was, not cleared.
  if (main.playOnAwake) isPlaying_ = true;
}

template <class Call>
static void ForAll(ParticleSystem& system, bool withBelow, Call call) {
  if (!withBelow) return call(system);
  // The system gets no call of its own here; its flag changes only if GetAllBelow lists it too.
  for (auto& below : system.object->GetAllBelow<ParticleSystem>()) call(*below);
}
void ParticleSystem::Play(bool withBelow) {
  ForAll(*this, withBelow, [](ParticleSystem& system) { system.isPlaying_ = true; });
}
// The second argument has no name and no effect: stopping just clears the flag.
void ParticleSystem::Stop(bool withBelow, bool) {
  ForAll(*this, withBelow, [](ParticleSystem& system) { system.isPlaying_ = false; });
}

// --- fields ---

// All are optional, and called like their members.
#define LIST(...)                                     \
  do {                                                \
    static const auto names_ = NamesIn(#__VA_ARGS__); \
    ListFields(f, names_.data(), __VA_ARGS__);        \
  } while (0)

// LIST(mode, vector, color) arrives as the text "mode, vector, color". Splitting at the commas
// leaves a space before "vector", which Trim removes. Arguments must be plain member names: one
// with a comma inside would yield more names than values and shift those that follow. Each LIST
// keeps its result in a static, so the text is split once.
static std::vector<std::string> NamesIn(std::string_view list) {
  auto names = Split(list, ',');
  for (auto& name : names) name = Trim(name);
  return names;
}
// Walks names and values in step. The fold over the comma operator runs from left to right, so
// name++ meets the value at the same position. There must be at least as many names as values,
// which holds because LIST makes both from the same arguments.
template <class... Values>
static void ListFields(FieldList& f, const std::string* name, Values&... values) {
  (f((name++)->c_str(), values, Optional), ...);
}

// LIST needs the FieldList to be called f. The order of its arguments is just the order in which
// fields are handed over, but their spelling matters: renaming a member renames its field, and
// whatever uses the old name no longer finds it.
void ParticleSystem::Fields(FieldList& f) {
  LIST(useAutoRandomSeed, randomSeed, main, shape, emission, customData, trails, noise, lights, textureSheetAnimation,
       subEmitters, trigger, collision, externalForces, rotationBySpeed, rotationOverLifetime, sizeBySpeed,
       sizeOverLifetime, colorBySpeed, colorOverLifetime, forceOverLifetime, inheritVelocity, limitVelocityOverLifetime,
       velocityOverLifetime);
}
void ParticleSystemRenderer::Fields(FieldList& f) {
  // Without this call the fields of the base would be missing, as LIST covers just the members
  // named in it.
  Renderer::Fields(f);
  LIST(renderMode, normalDirection, sortMode, sortingFudge, minParticleSize, maxParticleSize, alignment, flip,
       allowRoll, pivot, maskInteraction, enableGPUInstancing, cameraVelocityScale, velocityScale, lengthScale,
       shadowBias, motionVectorMode, vertexStreams, trailMaterial, meshes);
}

// Curves and constants are listed whatever the mode is, so values that the mode doesn't use are
// handed over too. Gradients below do the same.
void MinMaxCurve::Fields(FieldList& f) { LIST(mode, multiplier, curveMax, curveMin, constantMax, constantMin); }
void MinMaxGradient::Fields(FieldList& f) { LIST(mode, gradientMax, gradientMin, colorMax, colorMin); }

namespace Particles {

void Burst::Fields(FieldList& f) { LIST(time, count, cycleCount, repeatInterval, probability); }
// A value and its multiplier, such as startSpeed and startSpeedMultiplier, are two separate
// fields. Nothing here brings one into line with the other.
void Main::Fields(FieldList& f) {
  LIST(duration, playOnAwake, startRotationYMultiplier, startRotationZ, startRotationZMultiplier, flipRotation,
       startColor, gravityModifier, gravityModifierMultiplier, simulationSpace, startRotationY, useUnscaledTime,
       scalingMode, maxParticles, emitterVelocityMode, stopAction, cullingMode, ringBufferMode, simulationSpeed,
       startRotationXMultiplier, startRotationX, startRotationMultiplier, loop, prewarm, startDelay,
       startDelayMultiplier, startLifetime, startLifetimeMultiplier, startSpeed, startSpeedMultiplier, startSize3D,
       startSize, startSizeMultiplier, startSizeX, startSizeXMultiplier, startSizeY, startSizeYMultiplier, startSizeZ,
       startSizeZMultiplier, startRotation3D, startRotation, ringBufferLoopRange);
}
// The namespace keeps this type apart from the collider that is also called Shape. Settings for
// all kinds of shape are listed, whatever shapeType says.
void Shape::Fields(FieldList& f) {
  LIST(enabled, useMeshColors, normalOffset, meshSpawnMode, meshSpawnSpread, meshSpawnSpeed, meshSpawnSpeedMultiplier,
       arc, arcMode, arcSpread, meshMaterialIndex, arcSpeed, donutRadius, position, rotation, scale, textureClipChannel,
       textureClipThreshold, textureColorAffectsParticles, textureAlphaAffectsParticles, arcSpeedMultiplier,
       useMeshMaterialIndex, shapeType, randomDirectionAmount, sphericalDirectionAmount, randomPositionAmount,
       alignToDirection, radius, radiusMode, radiusSpread, radiusSpeed, radiusSpeedMultiplier, radiusThickness, angle,
       length, boxThickness, meshShapeType, textureBilinearFiltering, textureUVChannel, texture, sprite, mesh,
       spriteRenderer, meshRenderer, skinnedMeshRenderer);
}
void Emission::Fields(FieldList& f) {
  LIST(enabled, rateOverTime, rateOverTimeMultiplier, rateOverDistance, rateOverDistanceMultiplier, bursts);
}
void CustomData::Stream::Fields(FieldList& f) { LIST(mode, vector, color); }
void CustomData::Fields(FieldList& f) { LIST(enabled, first, second); }
void Trails::Fields(FieldList& f) {
  LIST(enabled, shadowBias, ribbonCount, generateLightingData, colorOverTrail, widthOverTrailMultiplier, widthOverTrail,
       colorOverLifetime, inheritParticleColor, splitSubEmitterRibbons, sizeAffectsLifetime, dieWithParticles,
       worldSpace, textureMode, minVertexDistance, lifetimeMultiplier, lifetime, ratio, mode, sizeAffectsWidth,
       attachRibbonsToTransform);
}
// The values for single axes are listed even while separateAxes is off, so that switch doesn't
// change which fields exist.
void Noise::Fields(FieldList& f) {
  LIST(enabled, positionAmount, remapZMultiplier, remapZ, remapYMultiplier, remapY, remapXMultiplier, remapX,
       remapMultiplier, remap, remapEnabled, scrollSpeedMultiplier, scrollSpeed, quality, octaveScale, octaveMultiplier,
       octaveCount, damping, frequency, strengthZMultiplier, strengthZ, strengthYMultiplier, strengthY,
       strengthXMultiplier, strengthX, strengthMultiplier, strength, separateAxes, rotationAmount, sizeAmount);
}
void Lights::Fields(FieldList& f) {
  LIST(enabled, ratio, useRandomDistribution, useParticleColor, sizeAffectsRange, alphaAffectsIntensity, range,
       rangeMultiplier, intensity, intensityMultiplier, maxLights, light);
}
// Tiles and sprites are both listed, whatever the mode is.
void TextureSheetAnimation::Fields(FieldList& f) {
  LIST(enabled, tilesX, uvChannelMask, rowIndex, cycleCount, startFrameMultiplier, startFrame, frameOverTimeMultiplier,
       frameOverTime, rowMode, animation, tilesY, speedRange, fps, timeMode, mode, flipV, flipU, sprites);
}
void SubEmitters::Entry::Fields(FieldList& f) { LIST(system, type, properties, emitProbability); }
// Written out without LIST, to the same effect: the names match the members and both are optional.
void SubEmitters::Fields(FieldList& f) { f("enabled", enabled, Optional)("entries", entries, Optional); }
void Trigger::Fields(FieldList& f) { LIST(enabled, inside, outside, enter, exit, radiusScale, colliders); }
void Collision::Fields(FieldList& f) {
  LIST(enabled, maxKillSpeed, multiplyColliderForceByParticleSize, multiplyColliderForceByParticleSpeed,
       multiplyColliderForceByCollisionAngle, colliderForce, sendCollisionMessages, radiusScale, voxelSize, quality,
       maxCollisionShapes, enableDynamicColliders, collidesWith, minKillSpeed, lifetimeLossMultiplier, lifetimeLoss,
       bounceMultiplier, bounce, dampenMultiplier, dampen, mode, type, planes);
}
void ExternalForces::Fields(FieldList& f) {
  LIST(enabled, multiplier, multiplierCurve, influenceFilter, influenceMask, influences);
}
// The common part of the modules that extend Axes. It has no enabled among its fields, so they
// list that themselves.
void Axes::Fields(FieldList& f) { LIST(x, xMultiplier, y, yMultiplier, z, zMultiplier, separateAxes); }
void RotationBySpeed::Fields(FieldList& f) {
  LIST(enabled);
  // The base must be named: a plain Fields(f) would call this function again without end. Each
  // LIST is a block with its own static names, so the list can be split around this call; the
  // result is enabled, the seven fields of Axes, then range.
  Axes::Fields(f);
  LIST(range);
}
void RotationOverLifetime::Fields(FieldList& f) {
  LIST(enabled);
  Axes::Fields(f);
}
void SizeBySpeed::Fields(FieldList& f) {
  LIST(enabled, size, sizeMultiplier);
  Axes::Fields(f);
  LIST(range);
}
void SizeOverLifetime::Fields(FieldList& f) {
  LIST(enabled, size, sizeMultiplier);
  Axes::Fields(f);
}
void ColorBySpeed::Fields(FieldList& f) { LIST(enabled, color, range); }
void ColorOverLifetime::Fields(FieldList& f) { f("enabled", enabled, Optional)("color", color, Optional); }
// Lists x, y and z itself instead of through Axes, and has no separateAxes. A field added to Axes
// doesn't turn up here.
void ForceOverLifetime::Fields(FieldList& f) {
  LIST(enabled, x, y, z, xMultiplier, yMultiplier, zMultiplier, space, randomized);
}
void InheritVelocity::Fields(FieldList& f) { LIST(enabled, mode, curve, curveMultiplier); }
// The axes are called limitX, limitY and limitZ here, so the list of Axes doesn't fit, although
// separateAxes is among the fields.
void LimitVelocityOverLifetime::Fields(FieldList& f) {
  LIST(enabled, limitX, limitXMultiplier, limitY, limitYMultiplier, limitZ, limitZMultiplier, limit, limitMultiplier,
       dampen, separateAxes, space, drag, dragMultiplier, multiplyDragByParticleSize, multiplyDragByParticleVelocity);
}
// Also independent of Axes: x, y and z stand beside the orbital and radial values, and a new field
// in Axes has to be added here by hand if this module needs it.
void VelocityOverLifetime::Fields(FieldList& f) {
  LIST(enabled, speedModifier, radialMultiplier, radial, orbitalOffsetZMultiplier, orbitalOffsetYMultiplier,
       orbitalOffsetXMultiplier, orbitalOffsetZ, orbitalOffsetY, orbitalOffsetX, orbitalZMultiplier, orbitalYMultiplier,
       orbitalXMultiplier, orbitalZ, orbitalY, orbitalX, zMultiplier, yMultiplier, xMultiplier, z, y, x,
       speedModifierMultiplier, space);
}

}  // namespace Particles

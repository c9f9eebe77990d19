/*
 * Each light joins a frame by handing itself to the `DrawList` when its node is drawn; the ambient
 * one passes no transform, as it has neither place nor direction.
 */
#include "platform/scene/Lights.h"

#include "platform/scene/DrawList.h"

Ref<Node3D> AmbientLight::copy() const { return make<AmbientLight>(*this); }
void AmbientLight::draw(DrawList& list, const Transform&) { list.add(*this); }

Ref<Node3D> DirectionalLight::copy() const { return make<DirectionalLight>(*this); }
void DirectionalLight::draw(DrawList& list, const Transform& toWorld) { list.add(*this, toWorld); }

Ref<Node3D> OmniLight::copy() const { return make<OmniLight>(*this); }
void OmniLight::draw(DrawList& list, const Transform& toWorld) { list.add(*this, toWorld); }

// Places of nodes in the world.
#include <glm/gtc/matrix_transform.hpp>

#include "engine/base/Log.h"
#include "engine/scene/Node.h"

// Stopping at a marked node is right only because its whole tree is marked already. UpdatePlace
// keeps that true: it brings the parents up to date along with the node, so no clean node has a
// marked parent.
void Node::Moved() {
    if (placeDirty) return;
    placeDirty = true;
    for (Node* child : children) child->Moved();
}

void Node::UpdatePlace() const {
    placeDirty = false;
    ++placeVersion;
    Mat4 local(1);
    if (localRotation != Quat(1, 0, 0, 0)) local = glm::mat4_cast(localRotation);
    // Scaling the three columns gives rotation times scale, so a point is scaled along the node's
    // own axes before it is turned.
    for (int i = 0; i < 3; ++i) local[i] *= localScale[i];
    local[3] = Vec4(localPosition, 1);
    matrix = parent ? parent->GetMatrix() * local : local;
}

bool Node::ReportNoNumber() const {
    Log::Error("{0} was to get a place or size that is no number", name);
    return false;
}

void Node::SetLocalRotation(Quat value) {
    if (localRotation == value || !IsNumber(Vec4(value.x, value.y, value.z, value.w))) return;
    localRotation = value;
    Moved();
}

void Node::SetLocalScale(Vec3 value) {
    if (localScale == value || !IsNumber(value)) return;
    localScale = value;
    Moved();
}

void Node::SetPosition(Vec3 value) { SetLocalPosition(parent ? parent->ToLocal(value) : value); }

Quat Node::GetRotation() const { return parent ? parent->GetRotation() * localRotation : localRotation; }

void Node::SetRotation(Quat value) {
    // Takes the parent's turn off on the left, so that GetRotation multiplies back to `value`. The
    // conjugate is the inverse for unit quaternions only.
    SetLocalRotation(parent ? glm::normalize(glm::conjugate(parent->GetRotation()) * value) : value);
}

// Multiplied axis by axis, without regard to turns in between: below a parent scaled (2, 1, 1), an
// unscaled child turned by 90 degrees about z answers (2, 1, 1), though it is its y axis that is
// stretched.
Vec3 Node::GetScale() const { return parent ? parent->GetScale() * localScale : localScale; }

// A tree scaled to nothing has no inside: every point of the world lies at its origin.
Vec3 Node::ToLocal(Vec3 world) const {
    const Mat4& place = GetMatrix();
    if (glm::determinant(glm::mat3(place)) == 0) return Vec3(0);
    return Vec3(glm::inverse(place) * Vec4(world, 1));
}

void Node::SetForward(Vec3 direction) {
    float length = glm::length(direction);
    if (length < 1e-6f) return;
    Vec3 forward = direction / length;
    Vec3 right = glm::cross(Vec3(0, 1, 0), forward);
    // For a direction straight up or down the cross product vanishes and cannot be normalized, so
    // x serves as the right side.
    right = glm::length(right) < 1e-6f ? Vec3(1, 0, 0) : glm::normalize(right);
    SetRotation(glm::quat_cast(glm::mat3(right, glm::cross(forward, right), forward)));
}

namespace {
Quat FromEuler(Vec3 degrees) {
    Vec3 angle = degrees * toRadians;
    return glm::angleAxis(angle.y, Vec3(0, 1, 0)) * glm::angleAxis(angle.x, Vec3(1, 0, 0)) *
           glm::angleAxis(angle.z, Vec3(0, 0, 1));
}

Vec3 ToEuler(Quat rotation) {
    glm::mat3 m = glm::mat3_cast(rotation);  // m[column][row]
    Vec3 angle;
    // Rounding can push the value slightly beyond 1, where asin has no result.
    float sine = std::clamp(-m[2][1], -1.f, 1.f);
    angle.x = std::asin(sine);
    if (std::abs(sine) < 0.99999f) {
        angle.y = std::atan2(m[2][0], m[2][2]);
        angle.z = std::atan2(m[0][1], m[1][1]);
    } else {  // looking straight up or down: y and z turn about the same line
        angle.x = sine > 0 ? 90 * toRadians : -90 * toRadians;
        // Only the sum or difference of y and z can be told here, and y gets all of it: (90, 50,
        // 20) reads back as (90, 30, 0).
        angle.y = std::atan2(-m[0][2], m[0][0]);
        angle.z = 0;
    }
    angle *= toDegrees;
    for (int i = 0; i < 3; ++i) {
        // Comes before the wrap: -0.00001 plus 360 would round to 360 as a float and leave the
        // range.
        if (std::abs(angle[i]) < 1e-4f) angle[i] = 0;
        if (angle[i] < 0) angle[i] += 360;
    }
    return angle;
}
}  // namespace

Vec3 Node::GetLocalEuler() const { return ToEuler(localRotation); }
void Node::SetLocalEuler(Vec3 degrees) { SetLocalRotation(FromEuler(degrees)); }
Vec3 Node::GetEuler() const { return ToEuler(GetRotation()); }
void Node::SetEuler(Vec3 degrees) { SetRotation(FromEuler(degrees)); }

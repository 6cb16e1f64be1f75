/*
 * Turns an XML model into joints, markers, clips and one mesh of coloured triangles. Build starts
 * ReadFile, which reads the chain of base models first and then adds the bones and clips of each
 * file on top. ReadBones and ReadBone walk the tree and hand down a Spot with the joint, its place
 * in the model and whether it is mirrored; ReadShape makes solids there and AddSolid turns them
 * into corners and triangles. The members file and scale belong to the file being read, while out,
 * colors and shapes serve the whole chain. Bounds and corner shading come last, as they need the
 * finished mesh.
 */
#include "tools/packer/models/ModelBuilder.h"

#include <algorithm>
#include <sstream>

#include "engine/base/Format.h"
#include "engine/base/Strings.h"
#include "engine/scene/Describe.h"

// The separators are interchangeable, and pieces that ParseNumber refuses are left out without a
// complaint, so callers have to check the count.
std::vector<float> ReadNumbers(std::string_view text) {
    std::vector<float> numbers;
    std::string part;
    const auto end = [&] {
        if (std::optional<double> value = ParseNumber(part)) numbers.push_back(float(*value));
        part.clear();
    };
    for (char c : text)
        if (c == ' ' || c == ',' || c == ';' || c == '\n' || c == '\t')
            end();
        else
            part += c;
    // The last number has no separator behind it.
    end();
    return numbers;
}

// One number serves for the three axes, so "2" gives (2, 2, 2). Counts other than one and three
// give the fallback.
Vec3 ReadVector(pugi::xml_node node, const char* attribute, Vec3 fallback) {
    const std::vector<float> numbers = ReadNumbers(node.attribute(attribute).value());
    if (numbers.size() == 1) return Vec3(numbers[0]);
    return numbers.size() == 3 ? Vec3(numbers[0], numbers[1], numbers[2]) : fallback;
}

// Quaternions take half the angle, and the constructor wants w first. The product turns about z
// first, then x, then y; another order would give other poses for the same three numbers.
Quat FromDegrees(Vec3 degrees) {
    const Vec3 half = degrees * (toRadians / 2);
    const Quat x(std::cos(half.x), std::sin(half.x), 0, 0), y(std::cos(half.y), 0, std::sin(half.y), 0),
        z(std::cos(half.z), 0, 0, std::sin(half.z));
    return y * x * z;
}

Mat4 ToMatrix(const JointPlace& place) {
    Mat4 matrix = glm::mat4_cast(place.rotation);
    // Scaling the columns means that a point is scaled first, then turned, then moved.
    for (int axis = 0; axis < 3; ++axis) matrix[axis] *= place.scale[axis];
    matrix[3] = Vec4(place.position, 1);
    return matrix;
}

// "arm_l" becomes "arm_r" and the reverse. A name without a side comes back unchanged, which
// ReadMarker takes as having no twin.
std::string TwinName(const std::string& name) {
    if (EndsWith(name, "_l")) return name.substr(0, name.size() - 1) + "r";
    if (EndsWith(name, "_r")) return name.substr(0, name.size() - 1) + "l";
    return name;
}

void ModelBuilder::Complain(pugi::xml_node node, const std::string& text) { file->Complain(job, node, text); }

bool ModelBuilder::Build(const std::string& path, BuiltModel& model) {
    out = &model;
    if (!ReadFile(path, 1)) return false;
    if (model.mesh.vertices.empty()) {  // a root for looks that are put below it
        if (model.rootMarkers.empty()) job.Complain(path, 1, "the model has no shape");
        return !model.rootMarkers.empty();
    }
    // Triangles store 16-bit indexes, and AddSolid has already cut larger ones down to that, so
    // such a mesh must be refused here.
    if (model.mesh.vertices.size() > 65535) {
        job.Complain(path, 1, Format("{0} corners are more than one mesh can hold", model.mesh.vertices.size()));
        return false;
    }
    std::vector<std::uint32_t> triangles(model.mesh.triangles.begin(), model.mesh.triangles.end());
    // The box starts inside out, so the first corner sets both ends.
    model.mesh.low = Vec3(1e9f), model.mesh.high = Vec3(-1e9f);
    for (const ModelVertex& vertex : model.mesh.vertices) {
        model.mesh.low = glm::min(model.mesh.low, vertex.place);
        model.mesh.high = glm::max(model.mesh.high, vertex.place);
    }
    ShadeCorners(model.mesh.vertices, triangles, glm::length(model.mesh.high - model.mesh.low) * 0.35f, true);
    return true;
}

bool ModelBuilder::ReadFile(const std::string& path, float outerScale) {
    // The list holds the files between the first model and this one; a path met again among them
    // would lead round in a circle.
    if (std::find(open.begin(), open.end(), path) != open.end()) {
        job.Complain(path, 1, "the model is based on itself");
        return false;
    }
    const std::shared_ptr<const XmlFile> source = XmlFile::Read(job, path), outer = file;
    if (!source) return false;
    open.push_back(path);
    const pugi::xml_node root = source->GetRoot();
    // Scales multiply down the chain: a model with scale 2 on a base with 0.5 reads the base at 1.
    const float own = root.attribute("scale").as_float(1) * outerScale;
    // Colours first: what is named here also counts for the model below.
    for (pugi::xml_node names : root.children("Colors"))
        for (pugi::xml_attribute name : names.attributes()) {
            // try_emplace keeps the first entry of a name, and the outer file comes first, so its
            // colour wins over the base's.
            Color color;
            if (::ReadColor(name.value(), color))
                colors.try_emplace(name.name(), color.r, color.g, color.b);
            else
                source->Complain(job, names, Format("{0} is no colour", name.value()));
        }
    bool good = true;
    // The base goes first so that its joints exist when this file adds to them. If it fails, this
    // file is still read and its mistakes are reported too, but the result stays false.
    if (const std::string base = root.attribute("base").value(); !base.empty())
        good = ReadFile("models/" + base + ".xml", own);
    // The call for the base leaves its own scale behind, so this must come after it. The outer
    // file is put back at the end, so that later complaints name the right one.
    file = source;
    scale = own;
    if (root.attribute("view").as_string() == std::string_view("model")) out->innerView = true;
    ReadBones(root, {});
    ReadClips(job, *source, root, out->clips);
    file = outer;
    open.pop_back();
    return good;
}

void ModelBuilder::ReadBones(pugi::xml_node parent, const Spot& spot) {
    for (pugi::xml_node node : parent.children()) {
        const std::string_view kind = node.name();
        if (kind == "Bone") {
            ReadBone(node, spot, spot.mirrored);
            // The same node is read again for the other side with its whole subtree, so "arm_l"
            // also makes "arm_r" with mirrored contents.
            if (node.attribute("twin").as_bool()) ReadBone(node, spot, !spot.mirrored);
        } else if (kind == "Marker") {
            ReadMarker(node, spot);
        } else if (kind == "Ball" || kind == "Box" || kind == "Tube" || kind == "Lathe" || kind == "Plate") {
            ReadShape(node, spot);
        } else if (kind != "Colors" && kind != "Clip" && kind != "Use" && node.type() == pugi::node_element) {
            if (spot.joint >= 0) Complain(node, Format("{0} is no part of a bone", kind));
            std::ostringstream text;
            // At the root an unknown element is kept as raw text under its name. As bases are read
            // first, an element here replaces the base's of the same name.
            node.print(text, "", pugi::format_raw);
            if (spot.joint < 0) out->components[std::string(kind)] = text.str();
        }
    }
}

// A bone that a base already made is met again: its new shapes join it.
void ModelBuilder::ReadBone(pugi::xml_node node, const Spot& spot, bool mirrored) {
    std::string name = node.attribute("name").value();
    if (mirrored) name = TwinName(name);
    std::vector<ModelJoint>& joints = out->mesh.joints;
    auto found =
        std::find_if(joints.begin(), joints.end(), [&](const ModelJoint& joint) { return joint.name == name; });
    // For a new bone the index is the present number of joints, which is where push_back will put
    // it.
    Spot inner{int(found - joints.begin()), Mat4(1), mirrored};
    if (found == joints.end()) {
        // Place and parent are read only for a new bone; when a bone is met again, its "at",
        // "turn" and "scale" have no effect.
        ModelJoint joint{name, spot.joint, ReadPlace(node, mirrored)};
        if (joints.size() >= 64) return Complain(node, "a model has 64 bones at most");
        joint.rest.position *= scale;
        joints.push_back(joint);
    }
    // Each rest is relative to its parent, so multiplying from the left up to the root gives the
    // place in the model, such as chest * arm * hand.
    for (int at = inner.joint; at >= 0; at = joints[std::size_t(at)].parent)
        inner.place = ToMatrix(joints[std::size_t(at)].rest) * inner.place;
    ReadBones(node, inner);
}

JointPlace ModelBuilder::ReadPlace(pugi::xml_node node, bool mirrored) const {
    JointPlace place;
    place.position = ReadVector(node, "at", Vec3(0));
    Vec3 turn = ReadVector(node, "turn", Vec3(0));
    place.scale = ReadVector(node, "scale", Vec3(1));
    // Mirroring in x turns the sideways offset round and the turns about y and z, but not the one
    // about x. AddTrack uses the same signs for twins, so bones and clips agree.
    if (mirrored) {
        place.position.x = -place.position.x;
        turn = {turn.x, -turn.y, -turn.z};
    }
    place.rotation = FromDegrees(turn);
    return place;
}

void ModelBuilder::ReadMarker(pugi::xml_node node, const Spot& spot) {
    ModelMarker marker{node.attribute("name").value(), spot.joint, ReadPlace(node, spot.mirrored)};
    if (spot.mirrored) {  // there is one right hand: only markers with a name for the other side have a twin
        const std::string twin = node.attribute("twin").as_string(TwinName(marker.name).c_str());
        if (twin == marker.name) return;
        marker.name = twin;
    }
    marker.place.position *= scale;
    std::vector<ModelMarker>& markers = spot.joint < 0 ? out->rootMarkers : out->mesh.markers;
    // A marker replaces an earlier one of its name in the same list, so a model can move a marker
    // of its base.
    std::erase_if(markers, [&](const ModelMarker& other) { return other.name == marker.name; });
    markers.push_back(marker);
}

Vec3 ModelBuilder::ReadColor(pugi::xml_node node, const char* attribute, Vec3 fallback) {
    const std::string_view text = node.attribute(attribute).value();
    if (text.empty()) return fallback;
    // "gold+20" mixes the colour called gold with 20 percent of a warm white, "gold-20" with 20
    // percent of a dark tone. If the part before the sign is not a known name, the whole text is
    // tried as a colour.
    const std::size_t sign = text.find_first_of("+-");
    if (auto found = colors.find(text.substr(0, sign)); found != colors.end()) {
        if (sign == text.npos) return found->second;
        const float share = float(ParseNumber(text.substr(sign + 1)).value_or(0)) / 100;
        return glm::mix(found->second, text[sign] == '+' ? Vec3(1, 0.97f, 0.85f) : Vec3(0.08f, 0.05f, 0.12f), share);
    }
    Color color;
    if (::ReadColor(text, color)) return {color.r, color.g, color.b};
    Complain(node, Format("there is no colour {0}", text));
    return fallback;
}

bool ModelBuilder::MakeSolid(pugi::xml_node node, Solid& solid) {
    const std::string_view kind = node.name();
    const int sides = std::clamp(node.attribute("sides").as_int(kind == "Tube" ? 6 : 8), 3, 48);
    if (kind == "Ball")
        solid =
            MakeBall(ReadVector(node, "size", Vec3(1)), sides, std::clamp(node.attribute("rings").as_int(5), 2, 24));
    if (kind == "Box") {
        // One number narrows both directions alike, since front and back of the list are then the
        // same.
        const std::vector<float> taper = ReadNumbers(node.attribute("taper").as_string("1 1"));
        solid =
            MakeBox(ReadVector(node, "size", Vec3(1)), {taper.empty() ? 1 : taper[0], taper.empty() ? 1 : taper.back()},
                    node.attribute("bevel").as_float());
    }
    if (kind == "Tube") {
        const std::vector<float> numbers = ReadNumbers(node.attribute("path").value());
        std::vector<RingPoint> path;
        for (std::size_t i = 0; i + 3 < numbers.size(); i += 4)
            path.push_back({{numbers[i], numbers[i + 1], numbers[i + 2]}, numbers[i + 3]});
        if (path.size() < 2 || numbers.size() % 4)
            return Complain(node, "a path has four numbers for each of its rings: x y z radius"), false;
        solid = MakeTube(path, sides);
    }
    if (kind == "Lathe" || kind == "Plate") {
        const std::vector<float> numbers = ReadNumbers(node.attribute(kind == "Lathe" ? "profile" : "outline").value());
        std::vector<Vec2> points;
        for (std::size_t i = 0; i + 1 < numbers.size(); i += 2) points.push_back({numbers[i], numbers[i + 1]});
        // A profile needs two points, an outline three to enclose an area; an odd count of numbers
        // is refused as well.
        if (points.size() < (kind == "Lathe" ? 2 : 3) || numbers.size() % 2)
            return Complain(node, "two numbers are needed for each point"), false;
        solid = kind == "Lathe" ? MakeLathe(points, sides)
                                : MakePlate(points, node.attribute("depth").as_float(0.1f),
                                            node.attribute("edge").as_float(), node.attribute("bend").as_float());
    }
    return true;
}

void ModelBuilder::ReadShape(pugi::xml_node node, const Spot& spot) {
    Solid solid;
    if (!MakeSolid(node, solid)) return;
    // Done before the copies are made, so a shape and its twin have the same unevenness.
    solid.MovePoints(node.attribute("rough").as_float(), unsigned(++shapes));
    Solid placed = solid;
    placed.Transform(ToMatrix(ReadPlace(node, false)));
    const Vec3 color = ReadColor(node, "color", Vec3(1));
    for (bool twin : {false, true}) {
        if (twin && !node.attribute("twin").as_bool()) break;
        Solid one = placed;
        // A twin inside a mirrored bone would be mirrored twice, which cancels out, so only one of
        // the two reasons may hold.
        if (twin != spot.mirrored) one.Mirror();
        // Scaled before the bone's place is applied, because ReadBone has already scaled the
        // offsets in it.
        for (Vec3& point : one.points) point *= scale;
        Vec3 middle(0);
        for (Vec3 point : one.points) middle += point / float(one.points.size());
        one.Transform(spot.place);

        Look look{color,
                  ReadColor(node, "top", color),
                  node.attribute("vary").as_float(0.04f),
                  node.attribute("smooth").as_float(),
                  node.attribute("glow").as_float(),
                  node.attribute("sway").as_float(),
                  node.attribute("soft").as_float() * scale,
                  std::max(spot.joint, 0),
                  0,
                  Vec3(spot.place[3]),
                  Vec3(0)};
        look.parent = spot.joint >= 0 ? std::max(out->mesh.joints[std::size_t(spot.joint)].parent, 0) : 0;
        // Points from the joint to the middle of the shape. A middle on the joint has no direction
        // to normalize, so it stays zero and a soft shape gets a share of one half throughout.
        if (glm::length(middle) > 1e-4f) look.along = glm::normalize(glm::mat3(spot.place) * middle);
        AddSolid(one, look);
    }
}

namespace {
// The directions that a solid's faces look, and for rounded edges those of their corners.
class Normals {
public:
    // With smooth at 0 the cosine is 1, and At then returns the face's own direction.
    Normals(const Solid& solid, float smooth) : around(solid.points.size()), rounded(std::cos(smooth * toRadians)) {
        for (const std::vector<int>& face : solid.faces) {
            Vec3 side(0);  // its length is twice the face's area
            const Vec3 first = solid.points[std::size_t(face[0])];
            for (std::size_t i = 1; i + 1 < face.size(); ++i)
                side += glm::cross(solid.points[std::size_t(face[i])] - first,
                                   solid.points[std::size_t(face[i + 1])] - first);
            for (int point : face) around[std::size_t(point)].push_back(sides.size());
            sides.push_back(side);
        }
    }
    // To be asked before At, which normalizes this vector and cannot do so at zero length.
    bool IsFlat(std::size_t face) const { return glm::length(sides[face]) < 1e-10f; }
    Vec3 At(std::size_t face, int point) const {
        const Vec3 own = glm::normalize(sides[face]);
        if (rounded >= 1) return own;
        Vec3 sum(0);
        // Takes the faces at this point that are turned away from this one by no more than the
        // smooth angle. Their vectors keep their length, so large faces weigh more.
        for (std::size_t other : around[std::size_t(point)])
            if (glm::dot(sides[other], own) >= rounded * glm::length(sides[other])) sum += sides[other];
        return glm::normalize(sum);
    }

private:
    std::vector<Vec3> sides;
    std::vector<std::vector<std::size_t>> around;
    float rounded;
};

// Adding a half rounds to the nearest: 0.5 gives 128, and 1 gives 255.
std::uint8_t ToByte(float share) { return std::uint8_t(std::clamp(share, 0.0f, 1.0f) * 255 + 0.5f); }
}  // namespace

void ModelBuilder::AddSolid(const Solid& solid, const Look& look) {
    const Normals normals(solid, look.smooth);
    float low = 1e9f, high = -1e9f;
    for (Vec3 point : solid.points) low = std::min(low, point.y), high = std::max(high, point.y);

    std::vector<ModelVertex>& vertices = out->mesh.vertices;
    for (std::size_t face = 0; face < solid.faces.size(); ++face) {
        if (normals.IsFlat(face)) continue;
        // The remainder runs from 0 to 16, which becomes -1 to 1. For the first face of shape 1 it
        // is 9, so with vary 0.04 the shade is 1 + 0.04 * 0.125 = 1.005. It depends on the numbers
        // alone, so it repeats with each build.
        const float shade = 1 + look.vary * (float((face * 7919 + std::size_t(shapes) * 104729) % 17) / 8.0f - 1);
        // Faces do not share corners in the mesh, because each has its own shade and may have its
        // own normals.
        const std::size_t first = vertices.size(), count = solid.faces[face].size();
        for (int index : solid.faces[face]) {
            const Vec3 point = solid.points[std::size_t(index)];
            // Height within this solid, after it was placed: 0 at its lowest point, 1 at its
            // highest, and 0 throughout if it is level.
            const float up = high > low ? (point.y - low) / (high - low) : 0;
            const Vec3 color = glm::mix(look.low, look.high, up) * shade;
            ModelVertex vertex;
            vertex.place = point;
            vertex.SetNormal(normals.At(face, index));
            vertex.normal[3] = ToByte(look.glow);
            for (int i = 0; i < 3; ++i) vertex.color[i] = ToByte(color[i]);
            vertex.joints[0] = std::uint8_t(look.joint), vertex.joints[1] = std::uint8_t(look.parent);
            // With soft 0.1 the share is 0.5 at the joint, 0.25 at 0.05 along the shape and 0 from
            // 0.1 onwards; behind the joint it rises to 1.
            if (look.soft > 0)
                vertex.joints[2] = ToByte(0.5f - glm::dot(point - look.pivot, look.along) / (2 * look.soft));
            // The lowest point does not sway, and the highest gets the full amount.
            vertex.joints[3] = ToByte(look.sway * up);
            vertices.push_back(vertex);
        }
        // A fan from the first corner, as in Normals: a face of four corners gives 0 1 2 and 0 2
        // 3, counted from first.
        for (std::size_t i = 1; i + 1 < count; ++i)
            for (std::size_t corner : {first, first + i, first + i + 1})
                out->mesh.triangles.push_back(std::uint16_t(corner));
    }
}

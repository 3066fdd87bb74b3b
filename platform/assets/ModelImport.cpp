/*
 * Reads a glTF model, as text or binary, with tinygltf and builds a ModelAsset from it in the
 * world's mirrored space. ImportModel checks the nesting and parses, then Importer copies
 * pictures, nodes, skins, parts and clips in that order, because later steps look up what earlier
 * ones made. The places table links the file's node numbers to the model's. Broken references and
 * ranges end the import with an exception, which DecodeAsset turns into a null asset.
 */
#include "platform/assets/ModelImport.h"

#include <algorithm>
#include <cmath>
#include <cstring>
#include <fstream>
#include <span>
#include <stdexcept>

#include "platform/text/Json.h"

#define TINYGLTF_IMPLEMENTATION
#define TINYGLTF_NO_STB_IMAGE
#define TINYGLTF_NO_STB_IMAGE_WRITE
#define TINYGLTF_NO_FS
#define TINYGLTF_NO_EXTERNAL_IMAGE
#include <tiny_gltf.h>

namespace platform {

namespace {

// The file's space is right-handed; the world's is its mirror image along x.
Vector3 Mirrored(Vector3 v) { return {-v.x, v.y, v.z}; }
// Mirroring along x reverses turns about y and z but not about x. A quarter turn (0, 0.707, 0,
// 0.707) becomes (0, -0.707, 0, 0.707).
Quaternion Mirrored(Quaternion q) { return {q.x, -q.y, -q.z, q.w}; }
// Mirrors both the input and the output side of the matrix. That negates the first row and the
// first column, except for m[0], where the two signs cancel.
Matrix4 Mirrored(Matrix4 matrix) {
    for (int at : {1, 2, 3, 4, 8, 12}) matrix.m[at] = -matrix.m[at];
    return matrix;
}

// Adding a half rounds to the nearest: 0.5 gives 128, and 1 gives 255.
uint8_t ToByte(float part) { return uint8_t(std::clamp(part, 0.0f, 1.0f) * 255 + 0.5f); }

// Marked noreturn so that Number can end in it without a value to return.
[[noreturn]] void Fail(const char* why) { throw std::runtime_error(why); }

// Also refuses -1, which tinygltf uses for a reference that is absent, so optional ones must be
// tested before the call. The result points into the list and lives no longer than that.
template <class T>
const T& Checked(const std::vector<T>& list, int index) {
    if (index < 0 || size_t(index) >= list.size()) Fail("it refers to something that isn't there");
    return list[size_t(index)];
}

// Good for one Import, since that gives the model away. It keeps only a reference to the parsed
// file, which has to outlive it.
class Importer {
public:
    explicit Importer(const tinygltf::Model& file) : file(file) {}

    std::shared_ptr<ModelAsset> Import() {
        // One entry for each image, even an empty one, so that the file's image numbers stay valid
        // in the model.
        for (const tinygltf::Image& image : file.images) model->pictures.push_back(PictureOf(image));
        AddNodes();
        for (const tinygltf::Skin& skin : file.skins) AddSkin(skin);
        // A mesh counts only where a node of the scene carries it, and two nodes with the same
        // mesh get separate parts.
        for (size_t i = 0; i < file.nodes.size(); ++i)
            if (places[i] >= 0 && file.nodes[i].mesh >= 0) AddParts(file.nodes[i], places[i]);
        for (const tinygltf::Animation& animation : file.animations) AddClip(animation);
        return std::move(model);
    }

private:
    Image PictureOf(const tinygltf::Image& image) {
        // Such an image came inside the text, and the loader's callback has kept its encoded
        // bytes.
        if (image.bufferView < 0) return Image::Decode(image.image);
        const tinygltf::BufferView& view = Checked(file.bufferViews, image.bufferView);
        const std::span<const uint8_t> buffer = Checked(file.buffers, view.buffer).data;
        // Subtracting instead of adding the two keeps huge values from wrapping round. With 100
        // bytes and an offset of 80, a length of 21 is refused.
        if (view.byteOffset > buffer.size() || view.byteLength > buffer.size() - view.byteOffset)
            Fail("a picture reaches beyond its buffer");
        return Image::Decode(buffer.subspan(view.byteOffset, view.byteLength));
    }

    // Numbers of an accessor, `width` for each element, whole ones scaled to 0..1 when the file says so.
    std::vector<float> Numbers(int accessorIndex, int width) {
        const tinygltf::Accessor& accessor = Checked(file.accessors, accessorIndex);
        // The width is what the caller will index by: 3 for positions, 4 for rotations, 16 for
        // matrices.
        if (tinygltf::GetNumComponentsInType(uint32_t(accessor.type)) != width) Fail("an accessor has another width");
        if (accessor.sparse.isSparse) Fail("sparse accessors aren't supported");
        const tinygltf::BufferView& view = Checked(file.bufferViews, accessor.bufferView);
        const auto& buffer = Checked(file.buffers, view.buffer).data;
        // An unknown component type has a negative size in tinygltf; it becomes 0 here and is
        // refused below.
        size_t size = size_t(std::max(0, tinygltf::GetComponentSizeInBytes(uint32_t(accessor.componentType))));
        int stride = accessor.ByteStride(view);
        size_t start = view.byteOffset + accessor.byteOffset, elementSize = size * size_t(width);
        // The last element needs only its own size, not a whole stride. Three tightly packed
        // positions need 2 * 12 + 12 = 36 bytes. An empty accessor skips the sum, as count - 1
        // would wrap, and the limit on count also bounds the memory reserved below.
        if (stride <= 0 || !size || accessor.count > buffer.size() || start > buffer.size() ||
            (accessor.count && (accessor.count - 1) * size_t(stride) + elementSize > buffer.size() - start))
            Fail("an accessor reaches beyond its buffer");
        std::vector<float> numbers;
        numbers.reserve(accessor.count * size_t(width));
        for (size_t i = 0; i < accessor.count; ++i)
            for (int part = 0; part < width; ++part)
                numbers.push_back(Number(&buffer[start + i * size_t(stride) + size_t(part) * size], accessor));
        return numbers;
    }
    static float Number(const uint8_t* at, const tinygltf::Accessor& accessor) {
        // The argument only names the type; its value is overwritten. The copy by memcpy allows
        // for unaligned data. A normalized byte of 51 becomes 51 / 255 = 0.2, and without the flag
        // it stays 51.
        auto whole = [&]<class T>(T value) {
            std::memcpy(&value, at, sizeof value);
            return accessor.normalized ? float(value) / float(std::numeric_limits<T>::max()) : float(value);
        };
        switch (accessor.componentType) {
            case TINYGLTF_COMPONENT_TYPE_FLOAT: {
                float value;
                std::memcpy(&value, at, sizeof value);
                // Infinities and NaN become 0, so they can't spread through positions or upset the
                // check that times are sorted.
                return std::isfinite(value) ? value : 0;
            }
            case TINYGLTF_COMPONENT_TYPE_UNSIGNED_BYTE:
                return whole(uint8_t());
            case TINYGLTF_COMPONENT_TYPE_BYTE:
                return whole(int8_t());
            case TINYGLTF_COMPONENT_TYPE_UNSIGNED_SHORT:
                return whole(uint16_t());
            case TINYGLTF_COMPONENT_TYPE_SHORT:
                return whole(int16_t());
            case TINYGLTF_COMPONENT_TYPE_UNSIGNED_INT:
                return whole(uint32_t());
        }
        // Reached by types that have a size but no case above, such as signed 32-bit integers.
        Fail("an accessor has an unknown type");
    }

    void AddNodes() {
        // -1 marks a node outside the scene. It is filled before the early return because Import,
        // AddSkin and AddClip look here even when there is no scene.
        places.assign(file.nodes.size(), -1);
        if (file.scenes.empty()) return;
        // A file that names no default scene has -1 here and gets its first one.
        for (int root : Checked(file.scenes, std::max(file.defaultScene, 0)).nodes) AddNode(root, -1);
    }
    void AddNode(int index, int parent) {
        const tinygltf::Node& node = Checked(file.nodes, index);
        int& place = places[size_t(index)];
        // The place is set before the children are visited, so this stops loops as well as nodes
        // with two parents.
        if (place >= 0) Fail("a node stands in two places");
        // Also bounds the recursion, as each level adds a node.
        if (model->nodes.size() >= 4096) Fail("it has too many nodes");
        place = int(model->nodes.size());
        int own = place;
        // Added before its children, which gives the order that Pose depends on. In a root with
        // one child, the root is 0 with parent -1 and the child is 1 with parent 0.
        model->nodes.push_back({node.name, parent, RestOf(node)});
        for (int child : node.children) AddNode(child, own);
    }
    static Placement RestOf(const tinygltf::Node& node) {
        Placement rest;
        // A full matrix takes the place of the separate position, rotation and scale, and is
        // mirrored before it is taken apart.
        if (node.matrix.size() == 16) {
            Matrix4 matrix;
            for (int i = 0; i < 16; ++i) matrix.m[i] = float(node.matrix[size_t(i)]);
            matrix = Mirrored(matrix);
            // Columns lie one after another in m. The fourth is the position, the third and second
            // give the directions for the rotation, and the lengths of the first three are the
            // scale.
            auto column = [&](int i) { return Vector3{matrix.m[i * 4], matrix.m[i * 4 + 1], matrix.m[i * 4 + 2]}; };
            return {column(3),
                    Quaternion::LookRotation(column(2), column(1)),
                    {column(0).Length(), column(1).Length(), column(2).Length()}};
        }
        // Whatever the node leaves out keeps the default of Placement.
        if (auto& t = node.translation; t.size() == 3) rest.position = {float(t[0]), float(t[1]), float(t[2])};
        if (auto& r = node.rotation; r.size() == 4)
            rest.rotation = {float(r[0]), float(r[1]), float(r[2]), float(r[3])};
        if (auto& s = node.scale; s.size() == 3) rest.scale = {float(s[0]), float(s[1]), float(s[2])};
        // The scale needs no mirroring, since a stretch along an axis is the same in both spaces.
        rest.position = Mirrored(rest.position);
        rest.rotation = Mirrored(rest.rotation);
        return rest;
    }

    void AddSkin(const tinygltf::Skin& from) {
        ModelAsset::Skin skin;
        // A vertex stores its joints in bytes, so 255 is the highest number it can name.
        if (from.joints.size() > 256) Fail("a skin has more than 256 joints");
        // Turns file nodes into model nodes but keeps their order, because the vertices refer to
        // positions in this list.
        for (int joint : from.joints)
            if (skin.joints.emplace_back(Checked(places, joint)) < 0) Fail("a joint isn't in the scene");
        skin.toJoint.resize(skin.joints.size());
        if (from.inverseBindMatrices >= 0) {
            std::vector<float> numbers = Numbers(from.inverseBindMatrices, 16);
            // Spare matrices are ignored, but too few would make the copy below read past the end.
            if (numbers.size() < skin.joints.size() * 16) Fail("a skin lacks matrices");
            for (size_t i = 0; i < skin.joints.size(); ++i) {
                // Joint 2, for example, takes numbers 32 to 47.
                std::copy_n(&numbers[i * 16], 16, skin.toJoint[i].m);
                skin.toJoint[i] = Mirrored(skin.toJoint[i]);
            }
        }
        model->skins.push_back(std::move(skin));
    }

    void AddParts(const tinygltf::Node& node, int place) {
        for (const tinygltf::Primitive& primitive : Checked(file.meshes, node.mesh).primitives) {
            // A mode of -1 was left unset and means triangles. Points, lines, strips and fans are
            // passed over without failing the model.
            if (primitive.mode != TINYGLTF_MODE_TRIANGLES && primitive.mode != -1) continue;
            // Zero joints tells MeshOf to ignore the joint attributes. The skins are already in
            // the model, under the same numbers as in the file.
            const int joints = node.skin < 0 ? 0 : int(Checked(model->skins, node.skin).joints.size());
            model->parts.push_back({MeshOf(primitive, joints), MaterialOf(primitive.material), place, node.skin});
        }
    }

    ModelAsset::Material MaterialOf(int index) {
        ModelAsset::Material made;
        if (index < 0) return made;
        const tinygltf::Material& material = Checked(file.materials, index);
        const auto& surface = material.pbrMetallicRoughness;
        if (auto& c = surface.baseColorFactor; c.size() == 4)
            made.color = {ToByte(float(c[0])), ToByte(float(c[1])), ToByte(float(c[2])), ToByte(float(c[3]))};
        if (surface.baseColorTexture.index >= 0) {
            const int picture = Checked(file.textures, surface.baseColorTexture.index).source;
            // A picture that couldn't be decoded leaves -1, so the part keeps its plain color and
            // the model still loads.
            if (!Checked(model->pictures, picture).IsEmpty()) made.picture = picture;
        }
        made.bothSides = material.doubleSided;
        // Other modes, such as "MASK", count as solid.
        made.seeThrough = material.alphaMode == "BLEND";
        return made;
    }

    Mesh MeshOf(const tinygltf::Primitive& primitive, int jointCount) {
        Mesh mesh;
        auto attribute = [&](const char* name, int width) {
            auto found = primitive.attributes.find(name);
            std::vector<float> numbers;
            if (found == primitive.attributes.end()) return numbers;
            numbers = Numbers(found->second, width);
            // Not checked for the positions, which set the number of vertices and so must be read
            // first. After three of them, normals must bring 9 numbers and texture coordinates 6.
            // An absent attribute returned empty above.
            if (!mesh.vertices.empty() && numbers.size() != mesh.vertices.size() * size_t(width))
                Fail("a mesh's attributes differ in length");
            return numbers;
        };
        std::vector<float> positions = attribute("POSITION", 3);
        mesh.vertices.resize(positions.size() / 3);
        std::vector<float> normals = attribute("NORMAL", 3), coordinates = attribute("TEXCOORD_0", 2);
        std::vector<float> joints = attribute("JOINTS_0", 4), weights = attribute("WEIGHTS_0", 4);
        for (size_t i = 0; i < mesh.vertices.size(); ++i) {
            MeshVertex& vertex = mesh.vertices[i];
            vertex.position = Mirrored(Vector3{positions[i * 3], positions[i * 3 + 1], positions[i * 3 + 2]});
            if (!normals.empty())
                vertex.normal = Mirrored(Vector3{normals[i * 3], normals[i * 3 + 1], normals[i * 3 + 2]});
            if (!coordinates.empty()) {
                vertex.u = coordinates[i * 2];
                vertex.v = coordinates[i * 2 + 1];
            }
            // Joints count only when the node has a skin and the mesh has both attributes.
            if (jointCount == 0 || joints.empty() || weights.empty()) continue;
            SetJoints(vertex, &joints[i * 4], &weights[i * 4]);
            for (int each = 0; each < 4; ++each)  // the graphics card looks them up unchecked
                if (vertex.weights[each] && vertex.joints[each] >= jointCount)
                    Fail("a vertex follows a joint that isn't there");
        }
        if (primitive.indices >= 0) {
            for (float index : Numbers(primitive.indices, 1)) {
                // Put as a negation so that a number that can't be compared would fail too.
                if (!(index >= 0 && index < float(mesh.vertices.size())))
                    Fail("a triangle has a corner that isn't there");
                mesh.indices.push_back(uint32_t(index));
            }
        } else {
            // Without indices, each three vertices in a row form a triangle.
            for (size_t i = 0; i < mesh.vertices.size(); ++i) mesh.indices.push_back(uint32_t(i));
        }
        // Drops an unfinished triangle at the end, 7 indices becoming 6, so that the loops in
        // steps of three stay in range.
        mesh.indices.resize(mesh.indices.size() / 3 * 3);
        // Mirroring has reversed the winding, and the swap restores which side is the front. It
        // must come before AddNormals, which takes its direction from the order of the corners.
        for (size_t i = 0; i < mesh.indices.size(); i += 3) std::swap(mesh.indices[i + 1], mesh.indices[i + 2]);
        if (normals.empty()) AddNormals(mesh);
        return mesh;
    }
    // Turns four weights into bytes that add up to exactly 255. It goes from last to first, and
    // the first takes what rounding leaves: 0.5, 0.25, 0.25, 0 gives 127, 64, 64, 0. If the
    // weights sum to nothing, the vertex follows its first joint fully.
    static void SetJoints(MeshVertex& vertex, const float* joints, const float* weights) {
        float sum = weights[0] + weights[1] + weights[2] + weights[3];
        int left = 255;
        for (int i = 3; i >= 0; --i) {
            vertex.joints[i] = uint8_t(std::clamp(joints[i], 0.f, 255.f));
            // Two halves both round to 128, so the limit cuts the second to 127 and keeps the rest
            // from going below zero.
            int share = i == 0 || sum <= 0 ? left : std::min(left, int(ToByte(weights[i] / sum)));
            vertex.weights[i] = uint8_t(sum <= 0 && i > 0 ? 0 : share);
            left -= vertex.weights[i];
        }
    }
    // The cross product grows with a triangle's area, so bigger triangles count for more at a
    // shared vertex until the sum is normalized. Needs indices that are already checked and a
    // multiple of three.
    static void AddNormals(Mesh& mesh) {
        for (size_t i = 0; i < mesh.indices.size(); i += 3) {
            MeshVertex* corners[3];
            for (size_t c = 0; c < 3; ++c) corners[c] = &mesh.vertices[mesh.indices[i + c]];
            Vector3 normal =
                Cross(corners[1]->position - corners[0]->position, corners[2]->position - corners[0]->position);
            for (MeshVertex* corner : corners) corner->normal += normal;
        }
        for (MeshVertex& vertex : mesh.vertices) vertex.normal = vertex.normal.Normalized();
    }

    void AddClip(const tinygltf::Animation& animation) {
        ModelAsset::Clip clip{animation.name, 0, {}};
        for (const tinygltf::AnimationChannel& channel : animation.channels) {
            // Movements of no node, or of one outside the scene, are left out, while a node number
            // beyond the file's list fails.
            if (channel.target_node < 0 || Checked(places, channel.target_node) < 0) continue;
            ModelAsset::Track track;
            bool turns = channel.target_path == "rotation";
            if (turns)
                track.of = ModelAsset::Track::Of::Rotation;
            else if (channel.target_path == "scale")
                track.of = ModelAsset::Track::Of::Scale;
            else if (channel.target_path != "translation")
                continue;
            const tinygltf::AnimationSampler& sampler = Checked(animation.samplers, channel.sampler);
            track.node = places[size_t(channel.target_node)];
            track.stepped = sampler.interpolation == "STEP";
            track.times = Numbers(sampler.input, 1);
            int width = turns ? 4 : 3;
            std::vector<float> numbers = Numbers(sampler.output, width);
            // Cubic curves have a tangent before and after each value.
            size_t parts = sampler.interpolation == "CUBICSPLINE" ? 3 : 1;
            // Two rotation keys on a cubic curve need 2 * 4 * 3 = 24 numbers. Sample relies on the
            // times being sorted and not empty.
            if (track.times.empty() || numbers.size() != track.times.size() * size_t(width) * parts ||
                !std::ranges::is_sorted(track.times))
                Fail("a movement's times and values don't match");
            for (size_t i = 0; i < track.times.size(); ++i) {
                // Steps over the tangent before a cubic value: key 1 of a translation starts at (1
                // * 3 + 1) * 3 = 12. The tangents are dropped, and Sample blends straight between
                // the values.
                const float* n = &numbers[(i * parts + parts / 2) * size_t(width)];
                Vector3 v = track.of == ModelAsset::Track::Of::Position ? Mirrored(Vector3{n[0], n[1], n[2]})
                                                                        : Vector3{n[0], n[1], n[2]};
                track.values.push_back(turns ? Mirrored(Quaternion{n[0], n[1], n[2], n[3]})
                                             : Quaternion{v.x, v.y, v.z, 1});
            }
            // The clip lasts as long as its longest track.
            clip.seconds = std::max(clip.seconds, track.times.back());
            clip.tracks.push_back(std::move(track));
        }
        model->clips.push_back(std::move(clip));
    }

    const tinygltf::Model& file;
    std::shared_ptr<ModelAsset> model = std::make_shared<ModelAsset>();
    std::vector<int> places;  // of the file's nodes in the model
};

}  // namespace

std::shared_ptr<ModelAsset> ImportModel(std::string_view bytes) {
    tinygltf::TinyGLTF loader;
    loader.SetImageLoader(
        [](tinygltf::Image* image, int, std::string*, std::string*, int, int, const unsigned char* data, int size,
           void*) {
            // The library hands over those in a buffer without a look at where they end: PictureOf reads them.
            if (image->bufferView < 0) image->image.assign(data, data + size);
            // Reports success for every picture, so an undecodable one doesn't make the loader
            // refuse the model.
            return true;
        },
        nullptr);
    tinygltf::Model file;
    std::string error, warning;
    bool binary = bytes.starts_with("glTF");
    std::string_view json = bytes;
    // A binary file has a header of 12 bytes, then the length and type of the first chunk in 4
    // bytes each, so its JSON starts at byte 20. A length beyond the end is cut by substr.
    if (binary && bytes.size() >= 20) {
        uint32_t length;
        std::memcpy(&length, &bytes[12], sizeof length);
        json = bytes.substr(20, length);
    }
    // Has to come before the loader sees the text.
    if (NestsTooDeeply(json)) Fail("its values are nested too deeply");
    const auto* data = reinterpret_cast<const unsigned char*>(bytes.data());
    bool good = binary ? loader.LoadBinaryFromMemory(&file, &error, &warning, data, unsigned(bytes.size()))
                       : loader.LoadASCIIFromString(&file, &error, &warning, bytes.data(), unsigned(bytes.size()), "");
    if (!good) throw std::runtime_error(error);
    // The parsed file is a local here and lasts through the import, as Importer needs.
    return Importer(file).Import();
}

}  // namespace platform

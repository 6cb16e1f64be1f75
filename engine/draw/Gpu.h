#pragma once
// Textures, targets, shaders and geometry on the graphics processor, the same everywhere: colours are premultiplied by
// their alpha, texture coordinate v = 0 is the lower edge (of pictures too), front faces are clockwise. Without a
// context all of this keeps its sizes and draws nothing, so callers need no second path.
#include <cstdint>
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/assets/Bundle.h"
#include "engine/base/Math.h"
#include "engine/draw/Picture.h"

// Loaded from ".png" entries of a bundle, on any thread; it reaches the processor when it is first used.
class Texture : public Asset {
public:
    enum class Format { Rgba, Alpha, Pair, Float4, Depth };
    struct Settings {
        bool repeat = false;
        bool smooth = true;
        bool mips = false;  // for pictures that are drawn smaller than they are
    };
    static std::shared_ptr<Texture> Load(Bundle& bundle, std::string_view name, std::string bytes);
    static std::shared_ptr<Texture> FromPng(std::string_view bytes, Settings settings);
    static std::shared_ptr<Texture> FromPicture(Picture picture, Settings settings);
    // Empty, for Update; depth textures compare when sampled (sampler2DShadow).
    static std::shared_ptr<Texture> Make(int width, int height, Format format, Settings settings);
    static std::shared_ptr<Texture> White();
    ~Texture() override;
    // Neighbours in a sheet would run into each other in smaller levels than this, a quarter of the size.
    static constexpr int smallestLevel = 2;

    int GetWidth() const { return width; }
    int GetHeight() const { return height; }
    // Replaces a part by raw pixels of its format, lower row first.
    void Update(int x, int y, int partWidth, int partHeight, const void* pixels);
    virtual void Bind(int unit);

protected:
    Texture(int width, int height, Format format, Settings settings)
        : width(width), height(height), format(format), settings(settings) {}
    // Lower row first, colours multiplied by alpha: neither filters nor blends show a fringe then.
    static std::vector<std::uint8_t> Premultiply(const Picture& picture);
    // Like Update, while it is bound. The levels of a texture that began empty are written one by one.
    void Write(int x, int y, int partWidth, int partHeight, const void* pixels, int level = 0);

private:
    friend class RenderTarget;
    void Upload();
    void Apply() const;
    int width = 0, height = 0;
    Format format = Format::Rgba;
    Settings settings;
    std::string packed;                  // the PNG while nothing can be drawn
    std::vector<std::uint8_t> unpacked;  // until it is first used
    unsigned id = 0;
};

// Something to draw into: the screen, or a texture.
class RenderTarget {
public:
    struct Settings {
        int samples = 1;  // 4 gives smooth edges
        bool color = true, depth = true;
        bool depthTexture = false;  // the depth can be sampled: shadow maps
    };
    RenderTarget(int width, int height, Settings settings);
    ~RenderTarget();
    RenderTarget(const RenderTarget&) = delete;
    // The window, or off-screen a target of the window's size.
    static RenderTarget& Screen();

    int GetWidth() const { return width; }
    int GetHeight() const { return height; }
    // Draws go into this target until End, which returns to the one before.
    void Begin();
    void End();
    const std::shared_ptr<Texture>& GetTexture() const { return color; }  // complete after End
    const std::shared_ptr<Texture>& GetDepth() const { return depth; }
    Picture Read();  // what was drawn so far

private:
    RenderTarget() = default;
    void Create();
    void Resolve();
    int width = 0, height = 0;
    Settings settings;
    std::shared_ptr<Texture> color, depth;
    unsigned frame = 0, resolved = 0, colorBuffer = 0, depthBuffer = 0;
    bool isWindow = false;
};

// A vertex and a fragment stage in GLSL ES 3.00. Version, float precision and `#define`s are put in front, attributes
// carry their location: layout(location = 0) in vec3 place;
class Shader {
public:
    static std::shared_ptr<Shader> Make(std::string_view name, std::string_view vertex, std::string_view fragment,
                                        std::span<const std::string_view> defines = {});
    ~Shader();
    void Use() const;
    int Find(std::string_view uniform) const;  // -1 when there is none; setting that does nothing

    template <class V>
    void Set(std::string_view uniform, const V& value) const {
        Set(Find(uniform), value);
    }
    void Set(int uniform, int value) const;
    void Set(int uniform, float value) const;
    void Set(int uniform, Vec2 value) const;
    void Set(int uniform, Vec3 value) const;
    void Set(int uniform, Vec4 value) const;
    void Set(int uniform, Color value) const;
    void Set(int uniform, const Mat4& value) const;
    void Set(int uniform, std::span<const Vec4> values) const;
    void Set(int uniform, std::span<const Mat4> values) const;

private:
    Shader() = default;
    unsigned program = 0;
    std::vector<std::pair<std::string, int>> uniforms;  // sorted by name
};

struct VertexAttribute {
    enum class Type { Float, Byte, Short, WholeByte };  // Byte is read as 0..1, Short and WholeByte as they are
    int location;
    int components;
    Type type;
    int offset;
};
struct VertexLayout {
    int stride = 0;
    std::vector<VertexAttribute> attributes;
};

// Vertices, with indices and a second buffer that advances once an instance where they are set.
class Geometry {
public:
    enum class Shape { Triangles, Strip, Lines };
    explicit Geometry(VertexLayout vertices, VertexLayout instances = {});
    ~Geometry();
    Geometry(const Geometry&) = delete;

    void SetVertices(const auto& list, bool changesOften = false) {
        Fill(0, std::as_bytes(std::span(list)), changesOften);
    }
    void SetInstances(const auto& list) { Fill(1, std::as_bytes(std::span(list)), true); }
    void SetIndices(std::span<const std::uint16_t> data, bool changesOften = false);
    void SetIndices(std::span<const std::uint32_t> data, bool changesOften = false);
    // Counts indices, or vertices where there are none.
    void Draw(int first, int count, int instances = 1, Shape shape = Shape::Triangles) const;

private:
    void Fill(int buffer, std::span<const std::byte> data, bool changesOften);
    void Connect(int buffer);
    VertexLayout layouts[2];
    unsigned array = 0;
    unsigned buffers[3] = {};  // vertices, instances, indices
    std::size_t sizes[3] = {};
    bool wide = false;  // indices of four bytes
};

struct DrawState {
    enum class Blend { None, Normal, Add, Multiply };
    enum class Cull { None, Back, Front };
    Blend blend = Blend::None;
    Cull cull = Cull::None;
    bool depthTest = false, depthWrite = false, colorWrite = true;
    float depthBias = 0;  // pushes away from the camera, for shadow maps and things flat on the ground
    bool operator==(const DrawState&) const = default;
};

class Gpu {
public:
    static bool IsOn();
    static void SetState(const DrawState& state);
    // Pixels of the current target from its lower left corner; nothing opens all of it.
    static void SetScissor(std::optional<Area> area);
    static void Clear(std::optional<Color> color, bool depth);
    static int CountDraws();  // draw calls since the frame began
    static void BeginFrame();
};

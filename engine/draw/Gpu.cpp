/*
 * Hands draw states, scissor, clears and geometry to OpenGL, and does nothing while the window
 * cannot draw. The last state is remembered to skip equal ones, and BeginFrame forgets it together
 * with the count of draws. Geometry creates its vertex array and buffers at the first Fill,
 * connects the attributes once, and later fills only replace the data.
 */
#include "engine/draw/Gpu.h"

#include <epoxy/gl.h>

#include "engine/device/Window.h"

namespace {
DrawState current;
// While this is false, current says nothing about what OpenGL has set.
bool stateKnown = false;
int draws = 0;

// In the order of DrawState::Blend. Colours are already multiplied by alpha, so Normal takes the
// source whole.
constexpr struct {
    GLenum source, target;
} blends[] = {{GL_ONE, GL_ZERO}, {GL_ONE, GL_ONE_MINUS_SRC_ALPHA}, {GL_ONE, GL_ONE}, {GL_DST_COLOR, GL_ZERO}};

void Switch(GLenum what, bool on) { on ? glEnable(what) : glDisable(what); }

// In the order of VertexAttribute::Type. A byte of 255 is read as 1 when normalised and as 255
// otherwise.
constexpr struct {
    GLenum type;
    GLboolean normalised;
} attributeTypes[] = {
    {GL_FLOAT, GL_FALSE}, {GL_UNSIGNED_BYTE, GL_TRUE}, {GL_SHORT, GL_FALSE}, {GL_UNSIGNED_BYTE, GL_FALSE}};
}  // namespace

bool Gpu::IsOn() { return Window::CanDraw(); }
int Gpu::CountDraws() { return draws; }

void Gpu::BeginFrame() {
    draws = 0;
    stateKnown = false;
}

void Gpu::SetState(const DrawState& state) {
    // While off, the state is not recorded either, so it is not taken for set later.
    if (!IsOn() || (stateKnown && state == current)) return;
    current = state;
    stateKnown = true;
    Switch(GL_BLEND, state.blend != DrawState::Blend::None);
    glBlendFunc(blends[int(state.blend)].source, blends[int(state.blend)].target);
    Switch(GL_CULL_FACE, state.cull != DrawState::Cull::None);
    glFrontFace(GL_CW);
    glCullFace(state.cull == DrawState::Cull::Front ? GL_FRONT : GL_BACK);
    // OpenGL writes no depth while the test is off. Writing without testing therefore turns it on
    // and lets everything pass.
    Switch(GL_DEPTH_TEST, state.depthTest || state.depthWrite);
    glDepthFunc(state.depthTest ? GL_LEQUAL : GL_ALWAYS);
    glDepthMask(state.depthWrite);
    glColorMask(state.colorWrite, state.colorWrite, state.colorWrite, state.colorWrite);
    Switch(GL_POLYGON_OFFSET_FILL, state.depthBias != 0);
    glPolygonOffset(state.depthBias, state.depthBias);
}

void Gpu::SetScissor(std::optional<Area> area) {
    if (!IsOn()) return;
    Switch(GL_SCISSOR_TEST, area.has_value());
    if (!area) return;
    // Rounded outwards: x = 10.4 with width 5.2 covers 10 to 16. A negative size would be an
    // error, hence the limit at 0.
    const int left = int(std::floor(area->x)), bottom = int(std::floor(area->y));
    const int right = int(std::ceil(area->x + area->width)), top = int(std::ceil(area->y + area->height));
    glScissor(left, bottom, std::max(right - left, 0), std::max(top - bottom, 0));
}

void Gpu::Clear(std::optional<Color> color, bool depth) {
    if (!IsOn()) return;
    // glClear obeys the colour and depth masks, so both must be open. Callers have to set their
    // own state again afterwards.
    SetState({.depthWrite = true});
    if (color) glClearColor(color->r, color->g, color->b, color->a);
    glClear((color ? GL_COLOR_BUFFER_BIT : 0) | (depth ? GL_DEPTH_BUFFER_BIT : 0));
}

Geometry::Geometry(VertexLayout vertices, VertexLayout instances)
    : layouts{std::move(vertices), std::move(instances)} {}

Geometry::~Geometry() {
    // Without a context there is nothing left to delete the names from.
    if (!array || !Window::HasContext()) return;
    glDeleteVertexArrays(1, &array);
    for (const unsigned buffer : buffers)
        if (buffer) glDeleteBuffers(1, &buffer);
}

void Geometry::Connect(int buffer) {
    // Indices have no attributes. For the others the vertex array and the buffer must be bound, as
    // the pointers are recorded from both.
    if (buffer == 2) return;
    for (const VertexAttribute& attribute : layouts[buffer].attributes) {
        const auto& type = attributeTypes[int(attribute.type)];
        const GLuint location = GLuint(attribute.location);
        glEnableVertexAttribArray(location);
        glVertexAttribPointer(location, attribute.components, type.type, type.normalised, layouts[buffer].stride,
                              reinterpret_cast<const void*>(std::intptr_t(attribute.offset)));
        glVertexAttribDivisor(location, buffer == 1 ? 1 : 0);
    }
}

void Geometry::Fill(int buffer, std::span<const std::byte> data, bool changesOften) {
    if (!Gpu::IsOn()) return;
    if (!array) glGenVertexArrays(1, &array);
    // Bound before the buffers, because the vertex array itself remembers the index buffer.
    glBindVertexArray(array);
    const GLenum target = buffer == 2 ? GL_ELEMENT_ARRAY_BUFFER : GL_ARRAY_BUFFER;
    const bool isNew = !buffers[buffer];
    if (isNew) glGenBuffers(1, &buffers[buffer]);
    glBindBuffer(target, buffers[buffer]);
    // Once is enough: new data goes into the same buffer name, so the attributes stay valid.
    if (isNew) Connect(buffer);
    // A fresh store each time: the processor may still read the old one.
    glBufferData(target, GLsizeiptr(data.size()), data.data(), changesOften ? GL_STREAM_DRAW : GL_STATIC_DRAW);
    sizes[buffer] = data.size();
}

void Geometry::SetIndices(std::span<const std::uint16_t> data, bool changesOften) {
    wide = false;
    Fill(2, std::as_bytes(data), changesOften);
}

void Geometry::SetIndices(std::span<const std::uint32_t> data, bool changesOften) {
    wide = true;
    Fill(2, std::as_bytes(data), changesOften);
}

void Geometry::Draw(int first, int count, int instances, Shape shape) const {
    if (!Gpu::IsOn() || !array || count <= 0 || instances <= 0) return;
    constexpr GLenum shapes[] = {GL_TRIANGLES, GL_TRIANGLE_STRIP, GL_LINES};
    const GLenum mode = shapes[int(shape)];
    glBindVertexArray(array);
    ++draws;
    // Once indices were set, drawing goes through them from then on.
    if (!buffers[2]) {
        glDrawArraysInstanced(mode, first, count, instances);
        return;
    }
    // OpenGL wants bytes here: first = 6 becomes 12 with short indices and 24 with wide ones.
    const auto offset = reinterpret_cast<const void*>(std::intptr_t(first) * (wide ? 4 : 2));
    glDrawElementsInstanced(mode, count, wide ? GL_UNSIGNED_INT : GL_UNSIGNED_SHORT, offset, instances);
}

/*
 * Targets that can be drawn into, either the window itself or textures. Begin puts a target on a
 * stack and binds it, making its GL objects at the first use; End takes it off, copies smoothed
 * colour into the texture and binds the target below again. The calls must therefore nest. Read
 * may come inside or outside such a pair and leaves the innermost open target bound.
 */
#include <epoxy/gl.h>

#include "engine/base/Log.h"
#include "engine/device/Window.h"
#include "engine/draw/Gpu.h"

namespace {
// The targets between Begin and End, the innermost last. They are plain pointers, so the
// destructor takes its own out.
std::vector<RenderTarget*> open;

unsigned MakeBuffer(GLenum format, int samples, int width, int height) {
    unsigned id = 0;
    glGenRenderbuffers(1, &id);
    glBindRenderbuffer(GL_RENDERBUFFER, id);
    // One sample is passed as 0, which gives GL's ordinary storage without multisampling.
    glRenderbufferStorageMultisample(GL_RENDERBUFFER, samples > 1 ? samples : 0, format, width, height);
    return id;
}

void Copy(unsigned from, unsigned to, int width, int height) {
    glBindFramebuffer(GL_READ_FRAMEBUFFER, from);
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, to);
    // A blit is clipped by the scissor, so one left on would copy just a part of the picture.
    glDisable(GL_SCISSOR_TEST);
    glBlitFramebuffer(0, 0, width, height, 0, 0, width, height, GL_COLOR_BUFFER_BIT, GL_NEAREST);
}
}  // namespace

RenderTarget::RenderTarget(int width, int height, Settings settings)
    : width(std::max(width, 1)), height(std::max(height, 1)), settings(settings) {
    // `this->` picks the member, held to at least 1; the bare name would be the parameter, which
    // may be 0.
    if (settings.color) color = Texture::Make(this->width, this->height, Texture::Format::Rgba, {});
    if (settings.depthTexture) depth = Texture::Make(this->width, this->height, Texture::Format::Depth, {});
}

RenderTarget::~RenderTarget() {
    std::erase(open, this);
    // Without a frame Create never ran and there is nothing to delete. Without a context GL must
    // not be called any more.
    if (!frame || !Window::HasContext()) return;
    glDeleteFramebuffers(1, &frame);
    if (resolved) glDeleteFramebuffers(1, &resolved);
    if (colorBuffer) glDeleteRenderbuffers(1, &colorBuffer);
    if (depthBuffer) glDeleteRenderbuffers(1, &depthBuffer);
}

// The reference holds until a call finds another size or window mode, which replaces the target. A
// shown window needs no colour texture, since framebuffer 0 is drawn into directly.
RenderTarget& RenderTarget::Screen() {
    static std::unique_ptr<RenderTarget> screen;
    const bool isWindow = Window::GetMode() == Window::Mode::Shown;
    const int width = Window::GetWidth(), height = Window::GetHeight();
    if (screen && screen->isWindow == isWindow && screen->width == width && screen->height == height) return *screen;
    screen = std::make_unique<RenderTarget>(width, height, Settings{.samples = 4, .color = !isWindow});
    screen->isWindow = isWindow;
    return *screen;
}

void RenderTarget::Create() {
    glGenFramebuffers(1, &frame);
    // The attachments of a framebuffer must agree in their samples, and the depth texture has one.
    // A target with 4 samples and a depth texture is therefore drawn without smoothing, straight
    // into its colour texture.
    const bool smooth = settings.samples > 1 && !depth;
    if (smooth && color) colorBuffer = MakeBuffer(GL_RGBA8, settings.samples, width, height);
    if (settings.depth && !depth)
        depthBuffer = MakeBuffer(GL_DEPTH_COMPONENT24, smooth ? settings.samples : 1, width, height);
    if (color) color->Bind(0);
    if (depth) depth->Bind(0);
    glBindFramebuffer(GL_FRAMEBUFFER, frame);
    if (colorBuffer)
        glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_RENDERBUFFER, colorBuffer);
    else if (color)
        glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, color->id, 0);
    if (depthBuffer) glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_RENDERBUFFER, depthBuffer);
    if (depth) glFramebufferTexture2D(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_TEXTURE_2D, depth->id, 0);
    if (glCheckFramebufferStatus(GL_FRAMEBUFFER) != GL_FRAMEBUFFER_COMPLETE)
        Log::Error("a target of {0} x {1} cannot be drawn into", width, height);
    // A multisampled buffer cannot be read as a texture, so a second framebuffer around the colour
    // texture receives the finished picture.
    if (!colorBuffer) return;
    glGenFramebuffers(1, &resolved);
    glBindFramebuffer(GL_FRAMEBUFFER, resolved);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, color->id, 0);
}

void RenderTarget::Begin() {
    // Done even without a GPU, so that the check in End works the same there.
    open.push_back(this);
    if (!Gpu::IsOn()) return;
    if (!frame && !isWindow) Create();
    glBindFramebuffer(GL_FRAMEBUFFER, frame);
    glViewport(0, 0, width, height);
    Gpu::SetScissor({});
}

void RenderTarget::Resolve() {
    if (resolved) Copy(frame, resolved, width, height);
}

void RenderTarget::End() {
    // A wrong call changes nothing: the stack and the bound framebuffer stay as they were.
    if (open.empty() || open.back() != this) return Log::Error("a render target was ended that is not the current one");
    open.pop_back();
    if (!Gpu::IsOn()) return;
    Resolve();
    RenderTarget* before = open.empty() ? nullptr : open.back();
    glBindFramebuffer(GL_FRAMEBUFFER, before ? before->frame : 0);
    if (before) glViewport(0, 0, before->width, before->height);
    Gpu::SetScissor({});
}

Picture RenderTarget::Read() {
    // Zeroed and of full size, which is also the answer when there is no GPU or nothing was ever
    // drawn.
    Picture picture{width, height, std::vector<std::uint8_t>(std::size_t(width) * std::size_t(height) * 4)};
    if (!Gpu::IsOn() || (!frame && !isWindow)) return picture;
    // While the target is open, the latest drawing is in the multisampled buffer alone; End has
    // done this copy for closed ones.
    if (std::ranges::count(open, this) > 0) Resolve();
    glBindFramebuffer(GL_FRAMEBUFFER, resolved ? resolved : frame);
    glPixelStorei(GL_PACK_ALIGNMENT, 1);
    std::vector<std::uint8_t> rows(picture.pixels.size());
    glReadPixels(0, 0, width, height, GL_RGBA, GL_UNSIGNED_BYTE, rows.data());
    glBindFramebuffer(GL_FRAMEBUFFER, open.empty() ? 0 : open.back()->frame);
    const std::size_t stride = std::size_t(width) * 4;
    // GL delivers the bottom row first, a Picture holds the top one first. With a height of 3, row
    // 0 comes from row 2 and row 2 from row 0.
    for (std::size_t y = 0; y < std::size_t(height); ++y)
        std::memcpy(&picture.pixels[y * stride], &rows[(std::size_t(height) - 1 - y) * stride], stride);
    return picture;
}

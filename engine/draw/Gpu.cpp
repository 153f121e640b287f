/*
 * Draws batches of triangles with SDL's renderer, straight to the window or into a texture aside
 * that is stretched, read back or kept. `Show`, `Capture` and `DrawInto` share `Draw`, which has
 * `Upload` bring textures to the graphics processor when they are needed. Textures hold the
 * renderer only weakly: those that outlive it count as missing and are made anew. Whoever calls
 * `DrawAside` has to set the render target back to the window afterwards.
 */
#include "engine/draw/Gpu.h"

#include <SDL.h>

#include "engine/draw/Painter.h"
#include "engine/object/Log.h"

namespace Internal {
namespace {

/// For colours with alpha multiplied in. The frame itself stays opaque.
SDL_BlendMode BlendModeOf(const Batch& batch) {
    // A colour of 0.25 with alpha 0.5 over 0.8 gives 0.25 + 0.8 * 0.5 = 0.65. A multiplying one of
    // 0.5 with alpha 1 gives 0.5 * 0.8 = 0.4.
    return SDL_ComposeCustomBlendMode(batch.multiplies ? SDL_BLENDFACTOR_DST_COLOR : SDL_BLENDFACTOR_ONE,
                                      SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA, SDL_BLENDOPERATION_ADD, SDL_BLENDFACTOR_ZERO,
                                      SDL_BLENDFACTOR_ONE, SDL_BLENDOPERATION_ADD);
}

} // namespace

GpuTexture::GpuTexture(const std::shared_ptr<SDL_Renderer>& renderer, int access, int width, int height)
    : _texture(SDL_CreateTexture(renderer.get(), SDL_PIXELFORMAT_ARGB8888, access, width, height), Release{renderer}) {
    if (!_texture) throw Error(fmt::format("No texture of {} x {}: {}", width, height, SDL_GetError()));
    SDL_SetTextureScaleMode(_texture.get(), SDL_ScaleModeLinear);
}

bool GpuTexture::Holds(int width, int height) const {
    SDL_Point size;
    return Get() && SDL_QueryTexture(Get(), nullptr, nullptr, &size.x, &size.y) == 0 && size.x == width &&
           size.y == height;
}

void GpuTexture::Release::operator()(SDL_Texture* texture) const {
    // SDL destroys a renderer's textures along with it, so a later call would free this one twice.
    if (!renderer.expired()) SDL_DestroyTexture(texture);
}

Gpu::Gpu(SDL_Window* window, bool waitsForRefresh) {
    SDL_SetHint(SDL_HINT_RENDER_DRIVER, "opengles2");
    // SDL leaves batching off by default when a driver is named, so it has to be asked for.
    SDL_SetHint(SDL_HINT_RENDER_BATCHING, "1");
    SDL_Renderer* renderer = SDL_CreateRenderer(window, -1, waitsForRefresh ? SDL_RENDERER_PRESENTVSYNC : 0);
    if (!renderer) throw Error(SDL_GetError());
    _renderer.reset(renderer, SDL_DestroyRenderer);

    SDL_RendererInfo info;
    SDL_GetRendererInfo(renderer, &info);
    // The driver hint is only a wish, and SDL may fall back to drawing without the graphics
    // processor.
    if (info.flags & SDL_RENDERER_SOFTWARE) throw Error("there is no OpenGL ES 2");
    _longestSide = std::min(info.max_texture_width, info.max_texture_height);
}

void Gpu::Show(std::span<const Batch> batches, int width, int height) {
    SDL_Point window;
    SDL_GetRendererOutputSize(_renderer.get(), &window.x, &window.y);
    if (window.x == width && window.y == height) {
        Draw(batches);
    } else {
        DrawAside(_aside, batches, width, height);
        // The copy has to go to the window, and `DrawAside` has left the texture as the target.
        SDL_SetRenderTarget(_renderer.get(), nullptr);
        SDL_RenderCopy(_renderer.get(), _aside.Get(), nullptr, nullptr);
    }
    SDL_RenderPresent(_renderer.get());
}

Bitmap Gpu::Capture(std::span<const Batch> batches, int width, int height) {
    Bitmap frame(width, height);
    DrawAside(_aside, batches, width, height);
    // Reads from the target that `DrawAside` has set. A failure is thrown only after the target is
    // set back, or later drawing would still go into the texture.
    const int failure = SDL_RenderReadPixels(_renderer.get(), nullptr, SDL_PIXELFORMAT_ARGB8888, frame.View().data(),
                                             width * sizeof(uint32_t));
    SDL_SetRenderTarget(_renderer.get(), nullptr);
    if (failure) throw Error(fmt::format("The frame cannot be read: {}", SDL_GetError()));
    return frame;
}

void Gpu::DrawInto(Texture& target, std::span<const Batch> batches) {
    DrawAside(target._copies[0].onGpu, batches, target.GetWidth(), target.GetHeight());
    SDL_SetRenderTarget(_renderer.get(), nullptr);
}

void Gpu::DrawAside(GpuTexture& target, std::span<const Batch> batches, int width, int height) {
    // The texture is kept from frame to frame, and replaced only when the size changes or its
    // renderer is gone.
    if (!target.Holds(width, height)) target = GpuTexture(_renderer, SDL_TEXTUREACCESS_TARGET, width, height);
    SDL_SetRenderTarget(_renderer.get(), target.Get());
    Draw(batches);
}

void Gpu::Draw(std::span<const Batch> batches) {
    SDL_Renderer* renderer = _renderer.get();
    SDL_SetRenderDrawColor(renderer, 0, 0, 0, SDL_ALPHA_OPAQUE);
    SDL_RenderClear(renderer);
    for (const Batch& batch : batches) {
        SDL_Texture* texture = nullptr;
        // If the upload fails, the texture stays null and only this batch is left out.
        if (batch.texture) Guarded([&] { texture = Upload(batch); });
        if (batch.texture && !texture) continue;
        // Set for each batch anew, since batches that share a texture may blend differently. SDL
        // takes the mode from the texture, or from the renderer where there is none.
        if (texture) SDL_SetTextureBlendMode(texture, BlendModeOf(batch));
        else SDL_SetRenderDrawBlendMode(renderer, BlendModeOf(batch));

        const SDL_Rect clip = {int(batch.clip.x), int(batch.clip.y), int(batch.clip.width), int(batch.clip.height)};
        SDL_RenderSetClipRect(renderer, &clip);

        constexpr int Stride = sizeof(Batch::Corner);
        // A batch needs at least one corner. Position, colour and texture point lie together in
        // each, so all three share one stride.
        const Batch::Corner& first = batch.corners.front();
        SDL_RenderGeometryRaw(renderer, texture, &first.position.x, Stride,
                              reinterpret_cast<const SDL_Color*>(first.rgba.data()), Stride, &first.uv.x, Stride,
                              std::ssize(batch.corners), batch.indices.data(), std::ssize(batch.indices), sizeof(int));
    }
    SDL_RenderSetClipRect(renderer, nullptr);
}

SDL_Texture* Gpu::Upload(const Batch& batch) {
    Texture& texture = *batch.texture;
    // A target's pixels exist only on the graphics processor. Until it is drawn into, this is null
    // and `Draw` skips the batch.
    if (texture.IsTarget()) return texture._copies[0].onGpu.Get();

    // The batch's own number is the least; more are added until the longer side fits. With a limit
    // of 4096, a side of 10000 takes two, which leave 2500.
    int halvings = batch.halvings;
    while (std::max(texture.GetWidth(), texture.GetHeight()) > int64_t(_longestSide) << halvings) ++halvings;

    Texture::Copy& copy = texture._copies[halvings];
    // The mark alone is not enough, since the copy can have expired with its renderer.
    if (copy.isCurrent && copy.onGpu.Get()) return copy.onGpu.Get();

    Bitmap smaller;
    const Bitmap* pixels = &texture.GetBitmap();
    // `Halved` returns a finished new bitmap before the assignment, so `smaller` can be both
    // source and result.
    for (int i = 0; i < halvings; ++i) pixels = &(smaller = pixels->Halved());

    if (!copy.onGpu.Holds(pixels->GetWidth(), pixels->GetHeight()))
        copy.onGpu = GpuTexture(_renderer, SDL_TEXTUREACCESS_STATIC, pixels->GetWidth(), pixels->GetHeight());
    SDL_UpdateTexture(copy.onGpu.Get(), nullptr, pixels->View().data(), pixels->GetWidth() * sizeof(uint32_t));
    copy.isCurrent = true;
    return copy.onGpu.Get();
}

} // namespace Internal

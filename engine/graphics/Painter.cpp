/*
 * Collects triangles into a frame of batches, then paints them through SDL's renderer or, without
 * one, through a raster in memory. Drawing calls only append to the frame; painting goes on from
 * the first batch that is still unpainted, so it can happen in the middle of a frame or at its
 * end. Textures are replaced by painted copies in sizes that differ by powers of two, made when
 * they are first needed and again when the card or the scale changes. Drawing into a texture sets
 * the screen's frame aside and puts it back afterwards. Presenting skips a frame equal to the last
 * one, and then applies the settings that may replace the window or its size.
 */
#include "engine/graphics/Painter.h"
#include "engine/core/Background.h"
#include "engine/core/Log.h"
#include "engine/graphics/Drawing.h"
#include "engine/graphics/PaintedTexture.h"
#include "engine/graphics/Quality.h"
#include "engine/graphics/RenderTexture.h"
#include "engine/graphics/SolidCard.h"
#include "engine/graphics/SolidRaster.h"
#include "engine/graphics/Texture.h"
#include <SDL.h>
#include <cstring>
#include <ranges>

namespace engine
{

Painter painter;

namespace
{

/// The place of a texture's own size among its painted copies.
constexpr int ownSize = 2;

std::uint8_t ToByte(float part)
{
    // Rounds to the nearest step: 0.5 gives 127.5 + 0.5, so 128.
    return static_cast<std::uint8_t>(Clamp01(part) * 255 + 0.5f);
}

Pixel MultiplyByAlpha(const Color& color)
{
    // Each part is clamped before it is multiplied. A red of 1.5 at alpha 0.5 gives 128, not 191,
    // and so stays within its alpha; what lies above 1 is left to `ExtraLight`.
    const float alpha = Clamp01(color.a);
    return {ToByte(Clamp01(color.r) * alpha), ToByte(Clamp01(color.g) * alpha), ToByte(Clamp01(color.b) * alpha),
            ToByte(alpha)};
}

/// What a colour above 1 adds to the picture. Without alpha it covers nothing.
Pixel ExtraLight(const Color& color)
{
    // A red of 1.5 at full alpha leaves 0.5, so 128. Parts below 1 become negative and are clamped
    // to 0. The clamp also limits the gain: a red of 3 adds no more than a red of 2.
    Pixel light = MultiplyByAlpha({color.r - 1, color.g - 1, color.b - 1, color.a});
    light[3] = 0;
    return light;
}

/// For what has no texture.
const Texture& GetWhite()
{
    static Texture white;
    if (white.GetPixels().empty()) white.SetPixels(1, 1, {255, 255, 255, 255});
    return white;
}

/// How often a picture's size must be doubled to have a pixel for each one on the screen.
int FindDoublings(float magnification)
{
    // Rounds the power of two up, with a little tolerance: 1 gives 0, 1.5 and 2 give 1, 0.5 gives
    // -1, and 1.02 still counts as 1. The upper limit keeps the result at 10 or less, and 0 is
    // caught because it has no logarithm.
    constexpr float tolerance = 0.98f, highest = 1000;
    return magnification > 0 ? std::ilogb(std::min(magnification * tolerance, highest)) + 1 : 0;
}

/// By the texture's first two edges.
float FindMagnification(const Texture& texture, std::span<const PaintVertex> corners)
{
    // For the corners of `DrawRect` these edges are the top and the right side, so both directions
    // count and the larger magnification wins. An edge without length in the texture is passed
    // over, since it would divide by 0. If none is left the result is 0, which `FindDoublings`
    // takes as no doubling.
    const Vector2 size(static_cast<float>(texture.GetWidth()), static_cast<float>(texture.GetHeight()));
    float magnification = 0;
    for (std::size_t i = 0; i + 1 < std::min<std::size_t>(corners.size(), 3); i++)
    {
        const float inTexture = ((corners[i + 1].texturePosition - corners[i].texturePosition) * size).Length();
        const float onScreen = Distance(corners[i].position, corners[i + 1].position);
        if (inTexture > 0) magnification = std::max(magnification, onScreen / inTexture);
    }
    return magnification;
}

int FindMaxSide(SDL_Renderer* card)
{
    SDL_RendererInfo info{};
    if (card) SDL_GetRendererInfo(card, &info);
    // Without a card `info` stays zero, and the limit for pictures in memory holds.
    return info.max_texture_width > 0 ? std::min(info.max_texture_width, info.max_texture_height) : Picture::maxSide;
}

void PaintScene(const SolidScene& scene, SolidCard* card, PaintedTexture& texture)
{
    // `GetOnCard` finishes awaited painting first. That doesn't lead back here when this runs as
    // the awaited painting itself, because `FinishPainting` empties `awaited` before it calls.
    if (card) return card->Draw(scene, texture.GetOnCard());

    SolidRaster raster(scene.GetWidth(), scene.GetHeight());
    scene.Draw(raster);
    texture.SetPixels(raster.GetPixels());
}

bool IsBright(const PaintVertex& vertex)
{
    return vertex.color.r > 1 || vertex.color.g > 1 || vertex.color.b > 1;
}

} // namespace

Painter::Painter() = default;
Painter::~Painter() = default;

bool Painter::OpenWindow(const char* newTitle, int newWidth, int newHeight)
{
    // Both are kept before the window is made: `MakeWindow` reads the title, and
    // `FindDrawingScale` the height. They also serve when the window is made anew for other
    // settings.
    title = newTitle;
    askedHeight = newHeight;
    return MakeWindow(newWidth, newHeight);
}

void Painter::StartCard()
{
    // When this fails `card` stays empty, and everything that asks for it draws in memory instead.
    if (SDL_Renderer* renderer = SDL_CreateRenderer(window, -1, SDL_RENDERER_ACCELERATED | SDL_RENDERER_PRESENTVSYNC))
    {
        SDL_RenderSetVSync(renderer, quality.GetVerticalSync() > 0);
        card.reset(renderer, SDL_DestroyRenderer);
    }
    // `Open` ran before there was a card and found the limit for memory, so it is looked up again.
    // `FollowWindow` alone wouldn't do, as it returns early when the size is the same.
    maxSide = FindMaxSide(card.get());
    FollowWindow();
}

/// By another driver than the usual one; where there is none, everything is drawn in memory from now on.
void Painter::StartCardWithDepth()
{
    for (const char* driver : {"opengl", "opengles2"})
    {
        // Each driver gets a fresh window. The size is passed by value, so it outlives `Close`,
        // which sets the members to 0.
        if (!MakeWindow(width, height)) return;
        SDL_SetHint(SDL_HINT_RENDER_DRIVER, driver);
        StartCard();
        // SDL reads the hint while it creates a renderer. It is taken back so that a later
        // renderer gets the usual driver again.
        SDL_SetHint(SDL_HINT_RENDER_DRIVER, nullptr);
        if (card) solidCard = SolidCard::Open(card.get(), samples);
        if (solidCard) return;
    }
    // No `StartCard` follows, so `card` stays empty and the raster takes over.
    MakeWindow(width, height);
}

bool Painter::MakeWindow(int newWidth, int newHeight)
{
    Close();
    // Kept so that `ApplySettings` can tell whether the window still fits the setting.
    samples = quality.GetAntiAliasing();
    SDL_SetHint(SDL_HINT_IME_SHOW_UI, "1"); // the words that an input method offers
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) == 0)
    {
        // Asked for by name, a display that nobody sees serves tests.
        if (!SDL_getenv("SDL_VIDEODRIVER") && std::string_view(SDL_GetCurrentVideoDriver()) == "offscreen")
        {
            // Every way out without a window gives the subsystem back here or below, since `Close`
            // does it only when there is a window.
            SDL_QuitSubSystem(SDL_INIT_VIDEO);
            LogError("There is no display to open a window on. With --headless the game runs without one.");
            return false;
        }
        // SDL applies these attributes when it creates a window, so they must come before it.
        SDL_GL_SetAttribute(SDL_GL_MULTISAMPLEBUFFERS, samples > 1);
        SDL_GL_SetAttribute(SDL_GL_MULTISAMPLESAMPLES, samples > 1 ? samples : 0);
        SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 0); // a frame is drawn from the back to the front
        window = SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, newWidth, newHeight,
                                  SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
        if (!window) SDL_QuitSubSystem(SDL_INIT_VIDEO);
    }
    if (!window)
    {
        LogError(std::string("The window can't be opened: ") + SDL_GetError());
        return false;
    }

    // The size asked for comes first, then the true one in pixels, which can be larger on a screen
    // of high density.
    Open(newWidth, newHeight);
    FollowWindow();
    return true;
}

void Painter::OpenInMemory(int newWidth, int newHeight)
{
    Close();
    askedHeight = newHeight;
    Open(newWidth, newHeight);
}

void Painter::Open(int newWidth, int newHeight)
{
    // At least 1, because a width of 0 means that nothing is open.
    width = std::clamp(newWidth, 1, Picture::maxSide);
    height = std::clamp(newHeight, 1, Picture::maxSide);
    maxSide = FindMaxSide(card.get());
    // A new size needs painting even if the next frame equals the last one.
    isWindowStale = true;
    FindDrawingScale();
    Begin();
    SetClip(nullptr);
}

/// Pictures are drawn for the size that the game asks for, and the player's screen may have another.
void Painter::FindDrawingScale()
{
    // The scale ends up from 1 to just below 2. A height of 1080 where 720 was asked for gives 1.5
    // and stays 1.5; 540 gives 0.75, which is doubled to 1.5; 1440 gives 2, which is halved to 1.
    // The powers of two taken out here come back through the sizes of the painted copies.
    usualMagnification = static_cast<float>(height) / static_cast<float>(std::max(askedHeight, 1));
    drawingScale = std::ldexp(usualMagnification, -std::ilogb(usualMagnification));
}

void Painter::Close()
{
    // The order matters: first the batches that hold textures, then what was opened on the
    // renderer, then the renderer, and last the window that it belongs to.
    frame = {};
    lastFrame = {};
    raster = nullptr;
    solidCard = nullptr;
    card = nullptr;
    width = height = 0;
    if (!window) return;

    SDL_DestroyWindow(window);
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
    window = nullptr;
}

void Painter::SetSize(int newWidth, int newHeight, bool shouldFillScreen)
{
    // Only noted here, because a new size drops the frame being drawn. A second call before the
    // frame is shown replaces the first.
    newSize = Size{newWidth, newHeight, shouldFillScreen};
}

int Painter::GetScreenIndex() const
{
    return window ? SDL_GetWindowDisplayIndex(window) : -1;
}

void Painter::ApplySettings()
{
    if (std::exchange(isQualityNew, false) && window)
    {
        // The graphics card smooths edges only in a window that was made for it.
        const Size size = {width, height, isFullScreen};
        // A new window starts with the plain size and not on the full screen. Asking for the old
        // state again restores it, unless the game has asked for another size meanwhile.
        if (quality.GetAntiAliasing() != samples)
        {
            if (!MakeWindow(width, height)) return;
            StartCard();
            if (!newSize) newSize = size;
        }
        if (card) SDL_RenderSetVSync(card.get(), quality.GetVerticalSync() > 0);
    }
    // `DrawScene` sets this in the middle of a frame, but changing the driver closes the window
    // and drops the frame, so it waits until here.
    if (std::exchange(isDepthMissing, false))
    {
        const Size size = {width, height, isFullScreen};
        StartCardWithDepth();
        if (!newSize) newSize = size;
    }
    if (const auto size = std::exchange(newSize, std::nullopt)) ApplySize(*size);
}

void Painter::ApplySize(const Size& size)
{
    isFullScreen = size.isFullScreen;
    // Without a window nobody reports a new size, so it is set directly. With one, `FollowWindow`
    // picks up what the system really made of the request.
    if (!window) return Open(size.width, size.height);

    if (!isFullScreen)
    {
        SDL_SetWindowFullscreen(window, 0);
        SDL_SetWindowSize(window, size.width, size.height);
        return;
    }
    SDL_DisplayMode wanted = {}, nearest;
    wanted.w = size.width;
    wanted.h = size.height;
    // The mode is chosen before the switch to full screen, so that the switch uses it. When no
    // mode is close enough the window keeps the one it had.
    if (SDL_GetClosestDisplayMode(GetScreenIndex(), &wanted, &nearest)) SDL_SetWindowDisplayMode(window, &nearest);
    SDL_SetWindowFullscreen(window, SDL_WINDOW_FULLSCREEN);
}

void Painter::FollowWindow()
{
    int newWidth = 0, newHeight = 0;
    if (card) SDL_GetRendererOutputSize(card.get(), &newWidth, &newHeight);
    else SDL_GetWindowSizeInPixels(window, &newWidth, &newHeight);
    // A size of 0, also left by a query that failed, is ignored and the old size stays.
    if (newWidth <= 0 || newHeight <= 0) return;
    // `Present` comes here after each frame. Opening again at the same size would drop the frame
    // that is kept for `ReadPixels` and have the next one painted needlessly.
    if (newWidth == width && newHeight == height) return;

    Open(newWidth, newHeight);
}

void Painter::Begin()
{
    // Only a frame that was shown becomes the last one. One that is begun anew by `Clear` or a
    // covering rectangle is dropped, and the comparison in `Present` still has what the window
    // holds.
    if (isShown) std::swap(frame, lastFrame);
    frame.ground = black;
    frame.vertices.clear();
    frame.indices.clear();
    frame.batches.clear();
    paintedBatches = 0;
    isShown = false;
}

void Painter::Clear(const Color& color)
{
    if (!IsOpen()) return;

    Begin();
    // With the clip opened to the whole area, the rectangle on the screen counts as hiding
    // everything and just becomes the ground. In a texture it is drawn as triangles. Afterwards
    // the caller's clip holds again.
    const PixelArea previousClip = clip;
    SetClip(nullptr);
    DrawRect(nullptr, {0, 0, static_cast<float>(width), static_cast<float>(height)}, color.WithAlpha(1));
    clip = previousClip;
}

void Painter::SetClip(const Rect* area)
{
    clip = {0, 0, width, height};
    if (!area) return;

    // An area outside collapses to nothing: on a width of 800, one from 900 to 1000 becomes 800 to
    // 800, and drawing is then skipped.
    clip = {std::clamp(RoundToInt(area->XMin()), 0, width), std::clamp(RoundToInt(area->YMin()), 0, height),
            std::clamp(RoundToInt(area->XMax()), 0, width), std::clamp(RoundToInt(area->YMax()), 0, height)};
}

void Painter::DrawRect(const Texture* texture, const Rect& place, const Color& color, const Rect& part)
{
    const std::array<PaintVertex, 4> corners = {{
        {{place.XMin(), place.YMin()}, {part.XMin(), part.YMin()}, color},
        {{place.XMax(), place.YMin()}, {part.XMax(), part.YMin()}, color},
        {{place.XMax(), place.YMax()}, {part.XMax(), part.YMax()}, color},
        {{place.XMin(), place.YMax()}, {part.XMin(), part.YMax()}, color},
    }};
    static constexpr std::array<int, 6> order = {0, 1, 2, 0, 2, 3};
    // An opaque rectangle over the whole screen hides what was drawn before, so those batches are
    // dropped and its colour becomes the ground.
    if (!texture && HidesAll(place, color))
    {
        Begin();
        frame.ground = MultiplyByAlpha(color);
    }
    else DrawTriangles(texture, corners, order);
}

bool Painter::HidesAll(const Rect& place, const Color& color) const
{
    // Not for a texture: `FinishTexture` paints only batches there, so a ground colour would be
    // lost.
    const bool isOnScreen = IsOpen() && !target && clip == PixelArea{0, 0, width, height};
    return isOnScreen && color.a >= 1 && place.XMin() <= 0 && place.YMin() <= 0 &&
           place.XMax() >= static_cast<float>(width) && place.YMax() >= static_cast<float>(height);
}

void Painter::DrawTriangles(const Texture* texture, std::span<const PaintVertex> added,
                            std::span<const int> addedIndices, float magnification)
{
    if (!IsOpen() || clip.left >= clip.right || clip.top >= clip.bottom) return;
    if (texture && !texture->IsThere()) return;
    // The shown frame is kept until the first drawing after it, so that it can still be read.
    if (isShown) Begin();

    const Texture& shown = texture ? *texture : GetWhite();
    const std::shared_ptr<PaintedTexture>& painted =
        GetShown(shown, magnification > 0 ? magnification : FindMagnification(shown, added));
    if (painted == target) return; // it can't show itself
    // This also holds for no corners at all, so no batch without vertices arises; `PaintBatch`
    // reads the first one. The copy has been looked up by now, and a texture that fades in from 0
    // finds it ready.
    if (std::ranges::all_of(added, [](const PaintVertex& vertex) { return vertex.color.a <= 0; })) return;
    AddBatch(painted);
    Add(added, addedIndices, false);
    // The same triangles once more, with the part of the colours above 1, directly over the first
    // ones.
    if (std::ranges::any_of(added, IsBright)) Add(added, addedIndices, true);
}

/// Unless it goes on with the last one.
void Painter::AddBatch(const std::shared_ptr<PaintedTexture>& painted)
{
    // When every batch is painted, as after `ReadPixels` in the middle of a frame, a new one must
    // begin: triangles added to a painted batch would not appear. The same test covers an empty
    // frame, which has no last batch to look at.
    if (paintedBatches == frame.batches.size() || frame.batches.back().texture != painted ||
        frame.batches.back().clip != clip)
    {
        frame.batches.push_back({painted, clip, frame.vertices.size(), frame.indices.size(), 0});
    }
}

std::shared_ptr<const PaintedTexture> Painter::FindPainted(const Texture* texture, float magnification)
{
    const Texture& shown = texture ? *texture : GetWhite();
    if (!IsOpen() || !shown.IsThere()) return nullptr;

    const std::shared_ptr<PaintedTexture>& painted = GetShown(shown, magnification);
    return painted == target ? nullptr : painted; // it can't show itself
}

void Painter::DrawScene(SolidScene scene, SolidPicture& picture)
{
    if (!IsOpen() || clip.left >= clip.right || clip.top >= clip.bottom) return;
    if (isShown) Begin();

    if (card && !solidCard) solidCard = SolidCard::Open(card.get(), samples);
    // The scene is left out of this frame. `ApplySettings` then looks for a driver that can draw
    // it, or gives up the card.
    isDepthMissing = card && !solidCard;
    if (isDepthMissing) return;

    const int sceneWidth = scene.GetWidth(), sceneHeight = scene.GetHeight();
    std::shared_ptr<PaintedTexture>& painted = picture.painted;
    // `painted` is tested first because the scene is set along with it; an empty `SolidPicture`
    // has no scene to ask for its size.
    const bool isNew = !painted || !painted->IsFor(card) || picture.scene->GetWidth() != sceneWidth ||
                       picture.scene->GetHeight() != sceneHeight;
    if (isNew) painted = std::make_shared<PaintedTexture>(card, sceneWidth, sceneHeight);
    if (isNew || !(scene == *picture.scene))
    {
        picture.scene = std::make_shared<const SolidScene>(std::move(scene));
        // Holds the scene and its drawer by shared pointers, so both live until the painting is
        // done, even if the picture gets another scene.
        painted->PaintLater([shown = picture.scene, drawer = solidCard](PaintedTexture& texture)
                            { PaintScene(*shown, drawer.get(), texture); });
    }

    // Read from the picture, because `scene` may have been moved into it.
    const PixelArea& place = picture.scene->GetPlace();
    const Rect area = {static_cast<float>(place.left), static_cast<float>(place.top), static_cast<float>(sceneWidth),
                       static_cast<float>(sceneHeight)};
    const std::array<PaintVertex, 4> corners = {{{{area.XMin(), area.YMin()}, {0, 0}},
                                                 {{area.XMax(), area.YMin()}, {1, 0}},
                                                 {{area.XMax(), area.YMax()}, {1, 1}},
                                                 {{area.XMin(), area.YMax()}, {0, 1}}}};
    static constexpr std::array<int, 6> order = {0, 1, 2, 0, 2, 3};
    AddBatch(painted);
    Add(corners, order, false);
}

/// Its place among the painted copies.
int Painter::FindSize(const Texture& texture, float magnification) const
{
    // Only a drawing has more to show when it is drawn large. What is drawn small would flicker without a small copy.
    // The player may want the game's pictures coarser; what the program makes, such as texts, has no name.
    const int halvings = texture.name.empty() ? 0 : std::clamp(quality.GetTextureLimit(), 0, ownSize);
    // A drawing shown at 3 with a drawing scale of 1.5 needs one doubling and gets place 3, which
    // `FindScale` turns back into 1.5 * 2 = 3.
    const int needed = ownSize + FindDoublings(texture.drawing ? magnification / drawingScale : magnification);
    // Other textures go no higher than their own size. The player's limit moves drawings down by
    // whole places, but for the others it only lowers the highest place, so a copy that is already
    // small stays as it is.
    return texture.drawing ? std::clamp(needed - halvings, 0, static_cast<int>(texture.painted.size()) - 1)
                           : std::clamp(needed, 0, ownSize - halvings);
}

const std::shared_ptr<PaintedTexture>& Painter::GetShown(const Texture& texture, float magnification)
{
    // The flag must be set on nothing but a `RenderTexture`, since the cast relies on it.
    if (texture.isDrawnInto) return GetTarget(static_cast<const RenderTexture&>(texture));

    constexpr int largeArea = 400'000;
    // Large pictures, such as 800 by 600, tell how `Prepare` and `ExpectScale` should judge those
    // that have not been shown yet.
    if (texture.GetWidth() * texture.GetHeight() > largeArea) usualMagnification = magnification;
    return GetPainted(texture, FindSize(texture, magnification));
}

const std::shared_ptr<PaintedTexture>& Painter::GetPainted(const Texture& texture, int size) const
{
    const float scale = FindScale(texture, size);
    std::shared_ptr<PaintedTexture>& painted = texture.painted[size];
    // The scale is compared too, since the same place means another scale once the window or the
    // card's limit changes.
    if (painted && painted->IsFor(card) && painted->GetScale() == scale) return painted;

    const bool mayBeSoft = texture.drawing && !background.isAwaited;
    if (texture.scaled.scale != scale && mayBeSoft)
    {
        // To draw it anew takes its time. Until then it is shown as it was before.
        const std::shared_ptr<PaintedTexture>* other = FindOther(texture);
        const bool isAnyThere = other || texture.scaled.scale > 0;
        // Something can be shown meanwhile, so the exact size is drawn aside. With no other copy,
        // the steps below use the scaled picture at hand, though its scale differs.
        if (isAnyThere && !texture.scaling.HasResult()) DrawAnew(texture, size);
        if (other) return *other;
    }
    std::string fault; // which its reader has told
    // If neither fits, the picture is scaled right here and the caller waits for it.
    const bool isUsable = texture.scaled.scale == scale || (mayBeSoft && texture.scaled.scale > 0);
    if (!isUsable)
        texture.scaled = texture.drawing ? ScaledPicture::Make(*texture.drawing, scale, fault)
                                         : ScaledPicture::Make(texture.GetPicture(), scale);
    // The scaled picture is used up. If it had another scale, the next call finds this copy unfit
    // at the top, starts the exact one and shows this one until then.
    painted = std::make_shared<PaintedTexture>(card, std::exchange(texture.scaled, {}));
    return painted;
}

/// The largest copy that there is; none when there is none.
const std::shared_ptr<PaintedTexture>* Painter::FindOther(const Texture& texture) const
{
    const auto other = std::find_if(texture.painted.rbegin(), texture.painted.rend(),
                                    [this](const std::shared_ptr<PaintedTexture>& painted)
                                    { return painted && painted->IsFor(card); });
    return other != texture.painted.rend() ? &*other : nullptr;
}

void Painter::DrawAnew(const Texture& texture, int size) const
{
    // Takes the drawing and the scale along, so it needs neither the texture nor the painter while
    // it runs.
    const auto draw = [drawing = texture.drawing, scale = FindScale(texture, size)]
    {
        std::string fault; // which its reader has told
        return ScaledPicture::Make(*drawing, scale, fault);
    };
    const auto finish = [this, texture = Ref<const Texture>(&texture), size]
    {
        // The texture may be gone by the time the result arrives.
        if (!texture || !texture->scaling.IsReady()) return;

        texture->scaled = texture->scaling.Take();
        // Puts the result into its place at once. While nothing is open it waits in `scaled`.
        if (IsOpen()) GetPainted(*texture, size);
    };
    texture.scaling = Deferred<ScaledPicture>(draw, finish);
}

float Painter::FindScale(const Texture& texture, int size) const
{
    constexpr float maxDetailedSide = 4096; // larger drawings may get soft
    const float largest = static_cast<float>(std::max(texture.GetWidth(), texture.GetHeight()));
    // The smallest of three: the wanted scale, the limit for detail and the limit for a texture's
    // side. A drawing 2000 wide that wants 3 gets 4096 / 2000 = 2.048. The limit for detail
    // doesn't go below 1, so a drawing larger than that still gets its own size if the card allows
    // it.
    return std::min({std::ldexp(texture.drawing ? drawingScale : 1, size - ownSize),
                     std::max(1.0f, maxDetailedSide / largest), static_cast<float>(maxSide) / largest});
}

float Painter::ExpectScale(const Texture& texture) const
{
    return FindScale(texture, FindSize(texture, usualMagnification));
}

void Painter::Prepare(const Texture& texture)
{
    // Uses the same size as `ExpectScale`, so both agree while `usualMagnification` stays the
    // same. The copy remains with the texture.
    if (IsOpen() && texture.IsThere()) GetPainted(texture, FindSize(texture, usualMagnification));
}

void Painter::Add(std::span<const PaintVertex> added, std::span<const int> addedIndices, bool isExtraLight)
{
    // Indices count from the start of the batch, because `PaintBatch` gets only its part of the
    // vertices. If the batch begins at vertex 100 and there are 104, index 2 becomes 6. So
    // `AddBatch` must come first.
    const int first = static_cast<int>(frame.vertices.size() - frame.batches.back().firstVertex);
    for (const PaintVertex& vertex : added)
    {
        const Pixel color = isExtraLight ? ExtraLight(vertex.color) : MultiplyByAlpha(vertex.color);
        frame.vertices.push_back(
            {vertex.position, color, {Clamp01(vertex.texturePosition.x), Clamp01(vertex.texturePosition.y)}});
    }
    for (const int index : addedIndices)
        frame.indices.push_back(first + index);
}

std::shared_ptr<PaintedTexture>& Painter::GetTarget(const RenderTexture& texture) const
{
    std::shared_ptr<PaintedTexture>& painted = texture.painted[ownSize];
    if (!painted || !painted->IsFor(card))
    {
        // For another card the texture starts clear; what was drawn into it before is not carried
        // over.
        painted = std::make_shared<PaintedTexture>(card, texture.GetWidth(), texture.GetHeight());
    }
    return painted;
}

void Painter::StartTexture(const RenderTexture& texture, bool isCleared)
{
    if (!IsOpen()) return;

    // The whole state is saved before the size changes. There is room for one interrupted frame,
    // so `FinishTexture` must come before the next start.
    screen = {
        std::exchange(frame, {}), std::exchange(paintedBatches, 0), std::exchange(isShown, false), clip, width, height};
    target = GetTarget(texture);
    isTargetCleared = isCleared;
    width = texture.GetWidth();
    height = texture.GetHeight();
    SetClip(nullptr);
}

void Painter::FinishTexture()
{
    // Nothing was set aside if `StartTexture` found nothing open.
    if (!target) return;

    target->PaintInto(isTargetCleared,
                      [this](std::unique_ptr<Raster>& textureRaster)
                      {
                          // `PaintBatch` draws into the member `raster`, so the texture's own
                          // takes its place and is then handed back.
                          std::swap(raster, textureRaster);
                          PaintBatches();
                          std::swap(raster, textureRaster);
                      });
    target = nullptr;
    frame = std::move(screen.frame);
    paintedBatches = screen.paintedBatches;
    isShown = screen.isShown;
    clip = screen.clip;
    width = screen.width;
    height = screen.height;
}

Picture Painter::ReadTexture(const RenderTexture& texture) const
{
    Picture picture{texture.GetWidth(), texture.GetHeight(), {}};
    // Painted copies hold colours multiplied by alpha, which a `Picture` does not.
    if (IsOpen()) picture.pixels = DivideByAlpha(GetTarget(texture)->ReadBack());
    return picture;
}

void Painter::Paint()
{
    // Cleared just before the first batch; a later call in the same frame goes on over what is
    // there.
    if (paintedBatches == 0) ClearScreen(width, height);
    PaintBatches();
}

void Painter::PaintBatches()
{
    for (; paintedBatches < frame.batches.size(); paintedBatches++)
    {
        const Batch& batch = frame.batches[paintedBatches];
        const bool isLast = paintedBatches + 1 == frame.batches.size();
        // A batch stores only where it begins. It ends where the next one begins, or at the end of
        // the frame.
        const std::size_t lastVertex = isLast ? frame.vertices.size() : frame.batches[paintedBatches + 1].firstVertex;
        const std::size_t lastIndex = isLast ? frame.indices.size() : frame.batches[paintedBatches + 1].firstIndex;
        PaintBatch(batch, std::span(frame.vertices).subspan(batch.firstVertex, lastVertex - batch.firstVertex),
                   std::span(frame.indices).subspan(batch.firstIndex, lastIndex - batch.firstIndex));
    }
}

void Painter::ClearScreen(int screenWidth, int screenHeight)
{
    if (card)
    {
        SDL_SetRenderDrawColor(card.get(), frame.ground[0], frame.ground[1], frame.ground[2], 255);
        SDL_RenderClear(card.get());
        return;
    }
    // The size is a parameter because `DrawAgain` paints in another one than the window's.
    if (!raster || raster->GetWidth() != screenWidth || raster->GetHeight() != screenHeight)
    {
        raster = std::make_unique<Raster>(screenWidth, screenHeight);
    }
    raster->Clear(frame.ground);
}

void Painter::PaintBatch(const Batch& batch, std::span<const RasterVertex> corners, std::span<const int> order)
{
    if (!card)
    {
        raster->DrawTriangles(batch.texture->GetInMemory(), corners, order, batch.clip);
        return;
    }

    const PixelArea& area = batch.clip;
    const SDL_Rect clipRect = {area.left, area.top, area.right - area.left, area.bottom - area.top};
    // The renderer keeps its clip from one call to the next, so each batch sets its own.
    SDL_RenderSetClipRect(card.get(), &clipRect);
    constexpr int stride = sizeof(RasterVertex);
    // SDL reads positions, colours and texture positions straight from the vertices, stepping by
    // the size of one. A change to the layout of `RasterVertex` must keep to this.
    SDL_RenderGeometryRaw(card.get(), batch.texture->GetOnCard(), &corners[0].position.x, stride,
                          reinterpret_cast<const SDL_Color*>(corners[0].color.data()), stride,
                          &corners[0].texturePosition.x, stride, static_cast<int>(corners.size()), order.data(),
                          static_cast<int>(order.size()), sizeof(int));
}

std::vector<std::uint8_t> Painter::ReadPixels()
{
    if (!IsOpen()) return {};

    Paint();
    std::vector<std::uint8_t> pixels(static_cast<std::size_t>(width) * height * 4);
    if (card) SDL_RenderReadPixels(card.get(), nullptr, SDL_PIXELFORMAT_RGBA32, pixels.data(), width * 4);
    else std::memcpy(pixels.data(), raster->GetPixels().data(), pixels.size());
    // The window has no transparency, whatever alpha the blending left behind.
    for (std::size_t i = 3; i < pixels.size(); i += 4)
        pixels[i] = 255;
    return pixels;
}

Picture Painter::DrawAgain(const Rect& area, int pictureWidth, int pictureHeight)
{
    Picture picture{pictureWidth, pictureHeight, {}};
    if (!IsOpen() || area.width <= 0 || area.height <= 0) return picture;

    // At first twice as large, so that thin lines stay.
    int drawnWidth = 2 * pictureWidth, drawnHeight = 2 * pictureHeight;
    // For an area 800 wide and a picture 200 wide, 400 pixels are drawn and the factor is 0.5.
    const Vector2 factor(static_cast<float>(drawnWidth) / area.width, static_cast<float>(drawnHeight) / area.height);
    const auto place = [&](Vector2 point) { return (point - Vector2(area.x, area.y)) * factor; };

    // Works on a copy, so positions and clips can be moved while the real frame stays whole.
    Frame small = frame;
    for (RasterVertex& vertex : small.vertices)
        vertex.position = place(vertex.position);
    for (PixelArea& clipped : small.batches | std::views::transform(&Batch::clip))
    {
        const Vector2 start = place(Vector2(static_cast<float>(clipped.left), static_cast<float>(clipped.top)));
        const Vector2 end = place(Vector2(static_cast<float>(clipped.right), static_cast<float>(clipped.bottom)));
        clipped = {std::clamp(RoundToInt(start.x), 0, drawnWidth), std::clamp(RoundToInt(start.y), 0, drawnHeight),
                   std::clamp(RoundToInt(end.x), 0, drawnWidth), std::clamp(RoundToInt(end.y), 0, drawnHeight)};
    }

    // Clearing and painting read the members, so the small frame takes their place and counts from
    // its first batch. Both are put back below, and painting of the real frame goes on where it
    // was.
    std::swap(frame, small);
    const std::size_t paintedBefore = std::exchange(paintedBatches, 0);
    PaintedTexture drawn(card, drawnWidth, drawnHeight);
    // It needn't be cleared here, as `ClearScreen` fills it with the ground.
    drawn.PaintInto(false,
                    [&](std::unique_ptr<Raster>& ownRaster)
                    {
                        std::swap(raster, ownRaster);
                        ClearScreen(drawnWidth, drawnHeight);
                        PaintBatches();
                        std::swap(raster, ownRaster);
                    });
    paintedBatches = paintedBefore;
    std::swap(frame, small);

    std::vector<Pixel> pixels = Halve(drawn.ReadBack(), drawnWidth, drawnHeight);
    for (Pixel& pixel : pixels)
        pixel[3] = 255;
    picture.pixels = DivideByAlpha(pixels);
    return picture;
}

void Painter::Present()
{
    if (!IsOpen()) return;

    // Noted before the comparison: a texture that was drawn into since is still the same object,
    // and only its count shows that the frame looks different.
    for (Batch& batch : frame.batches)
        batch.textureChanges = batch.texture->GetChanges();
    // The stale mark is tested first, so it is taken back even when the frames differ as well.
    // Without a window nothing is painted here; `ReadPixels` does it when asked.
    hasPainted = window && (std::exchange(isWindowStale, false) || !(frame == lastFrame));
    if (hasPainted)
    {
        Paint();
        if (card) SDL_RenderPresent(card.get());
        else ShowRaster();
    }
    lastDrawCalls = static_cast<int>(frame.batches.size());
    // SDL doesn't keep the picture after showing it, so reading the frame later paints it from its
    // start.
    paintedBatches = 0;
    isShown = true;
    // Comes after `isShown` is set, so that a reopening treats this frame as the last one.
    ApplySettings();
    // Asked again, since a failed attempt to make a new window leaves none.
    if (window) FollowWindow();
    SetClip(nullptr);
}

bool Painter::Frame::operator==(const Frame& other) const
{
    const bool isAlike = ground == other.ground && batches == other.batches && indices == other.indices &&
                         vertices.size() == other.vertices.size();
    if (!isAlike) return false;
    // Compares bytes, after the sizes are known to be equal. Positions of 0 and -0 count as
    // different, which costs no more than one painting.
    return vertices.empty() ||
           std::memcmp(vertices.data(), other.vertices.data(), vertices.size() * sizeof(RasterVertex)) == 0;
}

void Painter::ShowRaster() const
{
    // The surface borrows the raster's pixels without copying them. SDL wants a pointer that isn't
    // const, but here it only reads from it, and freeing the surface leaves the pixels alone.
    SDL_Surface* picture = SDL_CreateRGBSurfaceWithFormatFrom(const_cast<Pixel*>(raster->GetPixels().data()), width,
                                                              height, 32, width * 4, SDL_PIXELFORMAT_RGBA32);
    // Copies the pixels as they are; otherwise their alpha would mix them with what the window
    // showed before.
    SDL_SetSurfaceBlendMode(picture, SDL_BLENDMODE_NONE);
    // The window's surface is asked for each time, because SDL replaces it when the window changes
    // its size.
    SDL_BlitSurface(picture, nullptr, SDL_GetWindowSurface(window), nullptr);
    SDL_FreeSurface(picture);
    SDL_UpdateWindowSurface(window);
}

} // namespace engine

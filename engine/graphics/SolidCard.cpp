/*
 * Draws solid scenes with a depth buffer straight through OpenGL, in the context that SDL's
 * renderer uses. Opening loads the functions and builds one shader program; if either fails there
 * is no card. To draw, SDL's gathered commands are flushed, its state is noted, an SDL texture
 * becomes the target, and the scene hands back its batches, which set vertices, texture and
 * blending. With several samples the result is drawn into a separate frame first and then copied
 * into the texture. Mesh buffers and the change counts of textures are kept between draws until
 * their owners are gone.
 */
#include "engine/graphics/SolidCard.h"
#include "engine/core/Log.h"
#include "engine/graphics/PaintedTexture.h"
#include <SDL.h>
#include <SDL_opengles2.h>
#include <string_view>

namespace engine
{
namespace
{

// One list of names serves twice: it declares the members of CardFunctions and loads them. A
// function added here becomes required, since loading fails as a whole when one is missing.
#define CARD_FUNCTIONS(DO)                                                                                             \
    DO(glAttachShader)                                                                                                 \
    DO(glBindAttribLocation)                                                                                           \
    DO(glBindBuffer)                                                                                                   \
    DO(glBindFramebuffer)                                                                                              \
    DO(glBindRenderbuffer)                                                                                             \
    DO(glBlendFunc)                                                                                                    \
    DO(glBlendFuncSeparate)                                                                                            \
    DO(glBufferData)                                                                                                   \
    DO(glCheckFramebufferStatus)                                                                                       \
    DO(glClear)                                                                                                        \
    DO(glClearColor)                                                                                                   \
    DO(glCompileShader)                                                                                                \
    DO(glCreateProgram)                                                                                                \
    DO(glCreateShader)                                                                                                 \
    DO(glDeleteBuffers)                                                                                                \
    DO(glDepthFunc)                                                                                                    \
    DO(glDepthMask)                                                                                                    \
    DO(glDisable)                                                                                                      \
    DO(glDisableVertexAttribArray)                                                                                     \
    DO(glDrawArrays)                                                                                                   \
    DO(glEnable)                                                                                                       \
    DO(glEnableVertexAttribArray)                                                                                      \
    DO(glFramebufferRenderbuffer)                                                                                      \
    DO(glFramebufferTexture2D)                                                                                         \
    DO(glGenBuffers)                                                                                                   \
    DO(glGenFramebuffers)                                                                                              \
    DO(glGenRenderbuffers)                                                                                             \
    DO(glGenerateMipmap)                                                                                               \
    DO(glGetFloatv)                                                                                                    \
    DO(glGetIntegerv)                                                                                                  \
    DO(glGetProgramiv)                                                                                                 \
    DO(glGetString)                                                                                                    \
    DO(glGetUniformLocation)                                                                                           \
    DO(glGetVertexAttribiv)                                                                                            \
    DO(glIsEnabled)                                                                                                    \
    DO(glLinkProgram)                                                                                                  \
    DO(glRenderbufferStorage)                                                                                          \
    DO(glScissor)                                                                                                      \
    DO(glShaderSource)                                                                                                 \
    DO(glTexParameteri)                                                                                                \
    DO(glUniform1f)                                                                                                    \
    DO(glUniform4f)                                                                                                    \
    DO(glUniformMatrix4fv)                                                                                             \
    DO(glUseProgram)                                                                                                   \
    DO(glVertexAttribPointer)                                                                                          \
    DO(glViewport)

/// The functions of SDL's own context.
struct CardFunctions
{
#define DECLARE_FUNCTION(name) decltype(&::name) name = nullptr;
    CARD_FUNCTIONS(DECLARE_FUNCTION)
#undef DECLARE_FUNCTION

    // To draw with several samples for each pixel; not every phone has them
    void(GL_APIENTRY* renderbufferStorageMultisample)(GLenum, GLsizei, GLenum, GLsizei, GLsizei) = nullptr;
    void(GL_APIENTRY* blitFramebuffer)(GLint, GLint, GLint, GLint, GLint, GLint, GLint, GLint, GLbitfield,
                                       GLenum) = nullptr;
    // Of the older arrays that "opengl" draws with; none for "opengles2"
    void(GL_APIENTRY* pushClientAttrib)(GLbitfield) = nullptr;
    void(GL_APIENTRY* popClientAttrib)() = nullptr;
    void(GL_APIENTRY* disableClientState)(GLenum) = nullptr;

    bool isOldPhone = false; ///< which lacks what others have

    // Needs SDL's context to be current, because the addresses and the version are asked of it.
    // Optional functions stay null where they are absent, and their users test for that; a missing
    // one from the list makes it return false.
    bool Load(bool hasClientArrays)
    {
        // An address can be returned even for a function that the context doesn't support, so
        // isThere decides before the lookup.
        const auto find = [](auto& function, const char* name, bool isThere)
        {
            void* found = isThere ? SDL_GL_GetProcAddress(name) : nullptr;
            function = reinterpret_cast<std::decay_t<decltype(function)>>(found);
        };
        find(pushClientAttrib, "glPushClientAttrib", hasClientArrays);
        find(popClientAttrib, "glPopClientAttrib", hasClientArrays);
        find(disableClientState, "glDisableClientState", hasClientArrays);
        bool isComplete = true;
#define LOAD_FUNCTION(name)                                                                                            \
    name = reinterpret_cast<decltype(name)>(SDL_GL_GetProcAddress(#name));                                             \
    isComplete = isComplete && name;
        CARD_FUNCTIONS(LOAD_FUNCTION)
#undef LOAD_FUNCTION
        if (!isComplete) return false;

        // Can be asked only now, as glGetString itself is among the functions loaded above. A
        // version such as "OpenGL ES 3.0" doesn't count as old.
        const std::string_view version = reinterpret_cast<const char*>(glGetString(GL_VERSION));
        isOldPhone = version.starts_with("OpenGL ES 2");
        find(renderbufferStorageMultisample, "glRenderbufferStorageMultisample", !isOldPhone);
        find(blitFramebuffer, "glBlitFramebuffer", !isOldPhone);
        return true;
    }
};
CardFunctions gl;

enum Attribute : unsigned
{
    PositionAttribute,
    TextureAttribute,
    UsedBySdl ///< which has one more
};

/// What SDL's renderer has set, and relies on, until this goes.
class KeptState
{
public:
    // Notes the state as it finds it, so it has to be built after SDL's commands are flushed and
    // before the first call that sets something. The destructor puts it back on every way out of
    // the scope.
    KeptState()
    {
        // Only "opengl" has these.
        if (gl.pushClientAttrib)
        {
            constexpr GLbitfield vertexArrays = 2;
            // Pushed before the arrays are switched off, so that the pop in the destructor brings
            // them back.
            gl.pushClientAttrib(vertexArrays);
            for (const GLenum array : {0x8074, 0x8076, 0x8078}) // places, colours and texture places
                gl.disableClientState(array);
        }
        for (std::size_t i = 0; i < std::size(switches); i++)
            wasOn[i] = gl.glIsEnabled(switches[i]);
        for (unsigned i = 0; i < std::size(wasRead); i++)
            gl.glGetVertexAttribiv(i, GL_VERTEX_ATTRIB_ARRAY_ENABLED, &wasRead[i]);
        gl.glGetIntegerv(GL_FRAMEBUFFER_BINDING, &frame);
        gl.glGetIntegerv(GL_CURRENT_PROGRAM, &program);
        gl.glGetIntegerv(GL_ARRAY_BUFFER_BINDING, &buffer);
        gl.glGetIntegerv(GL_VIEWPORT, view);
        gl.glGetIntegerv(GL_SCISSOR_BOX, scissor);
        gl.glGetIntegerv(GL_BLEND_SRC_RGB, &blend[0]);
        gl.glGetIntegerv(GL_BLEND_DST_RGB, &blend[1]);
        gl.glGetIntegerv(GL_BLEND_SRC_ALPHA, &blend[2]);
        gl.glGetIntegerv(GL_BLEND_DST_ALPHA, &blend[3]);
        gl.glGetFloatv(GL_COLOR_CLEAR_VALUE, ground);
    }

    ~KeptState()
    {
        for (std::size_t i = 0; i < std::size(switches); i++)
            (wasOn[i] ? gl.glEnable : gl.glDisable)(switches[i]);
        for (unsigned i = 0; i < std::size(wasRead); i++)
            (wasRead[i] ? gl.glEnableVertexAttribArray : gl.glDisableVertexAttribArray)(i);
        gl.glBindFramebuffer(GL_FRAMEBUFFER, frame);
        gl.glUseProgram(program);
        gl.glBindBuffer(GL_ARRAY_BUFFER, buffer);
        gl.glViewport(view[0], view[1], view[2], view[3]);
        gl.glScissor(scissor[0], scissor[1], scissor[2], scissor[3]);
        gl.glBlendFuncSeparate(blend[0], blend[1], blend[2], blend[3]);
        gl.glClearColor(ground[0], ground[1], ground[2], ground[3]);
        if (gl.popClientAttrib) gl.popClientAttrib();
    }
    KeptState(const KeptState&) = delete;
    KeptState& operator=(const KeptState&) = delete;

private:
    static constexpr GLenum switches[] = {GL_BLEND, GL_SCISSOR_TEST, GL_DEPTH_TEST};

    GLboolean wasOn[std::size(switches)];
    // Covers the two attributes of the program and the additional one of SDL, hence the indices 0,
    // 1 and 2.
    GLint wasRead[UsedBySdl + 1];
    GLint frame, program, buffer, view[4], scissor[4], blend[4];
    GLfloat ground[4];
};

constexpr const char* cornerShader = R"(
    attribute vec3 position;
    attribute vec2 texturePosition;
    uniform mat4 projection;
    varying vec2 place;
    void main()
    {
        gl_Position = projection * vec4(position, 1.0);
        place = texturePosition;
    })";

// OpenGL ES has no default precision for floats in pixel shaders, so one is chosen there;
// elsewhere the block is left out. After the texture is multiplied by the colour, a pixel stays
// when its alpha is at least leastAlpha and below skippedAlpha. A positive detail picks larger
// copies of the texture than the distance calls for.
constexpr const char* pixelShader = R"(
    #ifdef GL_ES
    #ifdef GL_FRAGMENT_PRECISION_HIGH
    precision highp float;
    #else
    precision mediump float;
    #endif
    #endif
    uniform sampler2D picture;
    uniform vec4 color;
    uniform float leastAlpha;
    uniform float skippedAlpha;
    uniform float detail;
    varying vec2 place;
    void main()
    {
        gl_FragColor = texture2D(picture, place, -detail) * color;
        if (gl_FragColor.a < leastAlpha || gl_FragColor.a >= skippedAlpha) discard;
    })";

} // namespace

// Gives null for SDL drivers other than the two OpenGL ones, for missing functions and for a
// program that doesn't link, so the caller has to be ready for having no card.
std::unique_ptr<SolidCard> SolidCard::Open(SDL_Renderer* renderer, int samples)
{
    SDL_RendererInfo info{};
    SDL_GetRendererInfo(renderer, &info);
    const std::string_view driver = info.name ? info.name : "";
    const bool isShared = driver == "opengl" || driver == "opengles2";
    if (!isShared || !gl.Load(driver == "opengl")) return nullptr;

    std::unique_ptr<SolidCard> card(new SolidCard(renderer, samples));
    const KeptState kept;
    return card->MakeProgram() ? std::move(card) : nullptr;
}

bool SolidCard::MakeProgram()
{
    const auto isKnown = [](const char* extension)
    {
        return std::string_view(reinterpret_cast<const char*>(gl.glGetString(GL_EXTENSIONS))).find(extension) !=
               std::string_view::npos;
    };
    // Small copies of textures whose sides are no powers of two need an extension on OpenGL ES 2;
    // elsewhere the first test decides and the extensions aren't read.
    hasSmallCopies = !gl.isOldPhone || isKnown("GL_OES_texture_npot");
    hasFineDepth = !gl.isOldPhone || isKnown("GL_OES_depth24");

    program = gl.glCreateProgram();
    for (const auto& [kind, source] : {std::pair(GL_VERTEX_SHADER, cornerShader), {GL_FRAGMENT_SHADER, pixelShader}})
    {
        const GLuint shader = gl.glCreateShader(kind);
        gl.glShaderSource(shader, 1, &source, nullptr);
        gl.glCompileShader(shader);
        gl.glAttachShader(program, shader);
    }
    // Attribute places take effect only at linking, so they are bound before it; the uniforms can
    // be looked up only afterwards.
    gl.glBindAttribLocation(program, PositionAttribute, "position");
    gl.glBindAttribLocation(program, TextureAttribute, "texturePosition");
    gl.glLinkProgram(program);
    GLint isLinked = 0;
    gl.glGetProgramiv(program, GL_LINK_STATUS, &isLinked);
    projectionPlace = gl.glGetUniformLocation(program, "projection");
    colorPlace = gl.glGetUniformLocation(program, "color");
    leastAlphaPlace = gl.glGetUniformLocation(program, "leastAlpha");
    skippedAlphaPlace = gl.glGetUniformLocation(program, "skippedAlpha");
    detailPlace = gl.glGetUniformLocation(program, "detail");
    gl.glGenFramebuffers(1, &frame);
    gl.glGenRenderbuffers(1, &depth);
    // Smoothing needs more than one sample and both optional functions. Otherwise no smoothFrame
    // is made here, and the other methods go by that to draw straight into the texture.
    if (samples > 1 && gl.renderbufferStorageMultisample && gl.blitFramebuffer)
    {
        gl.glGenFramebuffers(1, &smoothFrame);
        gl.glGenRenderbuffers(1, &smoothColor);
    }
    return isLinked;
}

void SolidCard::Draw(const SolidScene& scene, SDL_Texture* picture)
{
    SDL_RenderFlush(renderer); // what SDL has gathered so far comes first
    // Has to follow the flush, which may itself change the state, and come before SetTarget. Its
    // destructor also runs when there is no room.
    const KeptState kept;
    // The maps are keyed by address, and a new mesh or texture may get that of a destroyed one.
    // Dropping dead entries before the batches come keeps it from being taken for a known one.
    ForgetUnused();
    if (!SetTarget(picture, scene.GetWidth(), scene.GetHeight()))
        return LogError("The graphics card has no room for a picture with depth.");

    gl.glUseProgram(program);
    gl.glDisableVertexAttribArray(UsedBySdl);
    gl.glEnableVertexAttribArray(PositionAttribute);
    gl.glEnableVertexAttribArray(TextureAttribute);
    // Colours arrive multiplied by alpha, so the source counts in full: a red of 0.5 at alpha 0.5
    // over a red of 1 gives 0.5 + 0.5 = 1.
    gl.glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    gl.glDepthFunc(GL_LEQUAL);
    // glClear obeys the depth mask, which a soft batch may have left off, and the scissor. Both
    // are opened first, or parts of the old picture or depth would remain.
    gl.glDepthMask(GL_TRUE);
    gl.glEnable(GL_DEPTH_TEST);
    gl.glDisable(GL_SCISSOR_TEST);
    gl.glClearColor(0, 0, 0, 0);
    gl.glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT);
    gl.glEnable(GL_SCISSOR_TEST);
    scene.Draw(*this);
    if (smoothFrame)
    {
        constexpr GLenum source = 0x8CA8, target = 0x8CA9;
        const int width = scene.GetWidth(), height = scene.GetHeight();
        // The scissor would cut the copy too. Source and target have the same size, and the
        // samples of each pixel are merged into one on the way.
        gl.glDisable(GL_SCISSOR_TEST);
        gl.glBindFramebuffer(source, smoothFrame);
        gl.glBindFramebuffer(target, frame);
        gl.blitFramebuffer(0, 0, width, height, 0, 0, width, height, GL_COLOR_BUFFER_BIT, GL_NEAREST);
    }
    SDL_GL_UnbindTexture(picture); // so that SDL knows of no texture that is still bound
}

bool SolidCard::SetTarget(SDL_Texture* picture, int width, int height)
{
    SDL_GL_BindTexture(picture, nullptr, nullptr);
    // SDL_GL_BindTexture doesn't tell the texture's number, so OpenGL is asked what is bound now.
    // It is attached anew for each draw, since the picture may be another one.
    GLint texture = 0;
    gl.glGetIntegerv(GL_TEXTURE_BINDING_2D, &texture);
    gl.glBindFramebuffer(GL_FRAMEBUFFER, frame);
    gl.glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, texture, 0);
    // From here on the smooth frame, if there is one, is the bound one: depth is attached to it,
    // the check at the end concerns it and the batches are drawn into it.
    if (smoothFrame) gl.glBindFramebuffer(GL_FRAMEBUFFER, smoothFrame);
    if (width != depthWidth || height != depthHeight)
    {
        constexpr GLenum fineDepth = 0x81A6, fineColor = 0x8058; // of 24 and 32 bits
        MakeRoom(depth, hasFineDepth ? fineDepth : GL_DEPTH_COMPONENT16, width, height);
        gl.glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_RENDERBUFFER, depth);
        if (smoothFrame)
        {
            MakeRoom(smoothColor, fineColor, width, height);
            gl.glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_RENDERBUFFER, smoothColor);
        }
        depthWidth = width;
        depthHeight = height;
    }
    gl.glViewport(0, 0, width, height);
    return gl.glCheckFramebufferStatus(GL_FRAMEBUFFER) == GL_FRAMEBUFFER_COMPLETE;
}

void SolidCard::MakeRoom(unsigned room, unsigned format, int width, int height)
{
    gl.glBindRenderbuffer(GL_RENDERBUFFER, room);
    // The attachments of one frame must agree in their number of samples, so depth and smooth
    // colour both get their storage here.
    if (smoothFrame) gl.renderbufferStorageMultisample(GL_RENDERBUFFER, samples, format, width, height);
    else gl.glRenderbufferStorage(GL_RENDERBUFFER, format, width, height);
}

// Sets vertices, texture, uniforms, blending and clip anew for each batch, so that none of these
// is left over from the one before. Program and target must already be set by the other Draw.
void SolidCard::Draw(const SolidBatch& batch)
{
    UseVertices(batch);
    UseTexture(batch.surface.texture);

    const Color& color = batch.surface.color;
    const float alpha = Clamp01(color.a);
    // Parts may go up to 2 to brighten the texture, and are multiplied by alpha as its pixels are:
    // 1.5 at alpha 0.5 gives 0.75.
    const auto factorOf = [&](float part) { return std::clamp(part, 0.0f, 2.0f) * alpha; };
    gl.glUniform4f(colorPlace, factorOf(color.r), factorOf(color.g), factorOf(color.b), alpha);
    gl.glUniform1f(leastAlphaPlace, batch.isSoft ? 0 : SolidBatch::leastAlpha);
    // Alpha can't exceed 1, so 2 skips nothing. With skipsOpaque a soft batch draws just the
    // pixels below leastAlpha, which are those that a batch that isn't soft leaves out, so two
    // such batches can share a surface without drawing a pixel twice.
    gl.glUniform1f(skippedAlphaPlace, batch.skipsOpaque ? SolidBatch::leastAlpha : 2);
    gl.glUniform1f(detailPlace, batch.isSharp ? 1 : 0);
    gl.glUniformMatrix4fv(projectionPlace, 1, GL_FALSE, batch.projection.elements.data());

    (batch.isSoft ? gl.glEnable : gl.glDisable)(GL_BLEND);
    // Soft surfaces are hidden by nearer solid ones but leave no depth themselves, so that
    // something drawn behind them later isn't cut out.
    gl.glDepthMask(!batch.isSoft);
    const PixelArea& clip = batch.clip;
    // A clip may have its right edge before its left; OpenGL would refuse a negative size and the
    // last clip would stay in force. From 50 to 40 gives a width of 0.
    gl.glScissor(clip.left, clip.top, std::max(clip.right - clip.left, 0), std::max(clip.bottom - clip.top, 0));
    gl.glDrawArrays(GL_TRIANGLES, 0, static_cast<GLsizei>(batch.vertices.size()));
    gl.glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR); // as SDL expects it
}

void SolidCard::UseVertices(const SolidBatch& batch)
{
    const SolidVertex* start = batch.vertices.data();
    if (batch.mesh)
    {
        const std::vector<SolidVertex>& all = batch.mesh->GetVertices();
        auto [kept, isNew] = meshes.try_emplace(batch.mesh.get(), KeptMesh{batch.mesh, 0});
        if (isNew) gl.glGenBuffers(1, &kept->second.buffer);
        gl.glBindBuffer(GL_ARRAY_BUFFER, kept->second.buffer);
        if (isNew)
            gl.glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(all.size() * sizeof(SolidVertex)), all.data(),
                            GL_STATIC_DRAW);
        // With a buffer bound, OpenGL takes the pointer as an offset in bytes: a batch that starts
        // at vertex 30 gives 30 * sizeof(SolidVertex). The batch's vertices have to lie within the
        // mesh's own.
        start = reinterpret_cast<const SolidVertex*>((batch.vertices.data() - all.data()) * sizeof(SolidVertex));
    }
    else gl.glBindBuffer(GL_ARRAY_BUFFER, 0);

    // With no buffer bound, this is a real address that is read during glDrawArrays, so the
    // vertices must last until then.
    const char* place = reinterpret_cast<const char*>(start);
    gl.glVertexAttribPointer(PositionAttribute, 3, GL_FLOAT, GL_FALSE, sizeof(SolidVertex), place);
    gl.glVertexAttribPointer(TextureAttribute, 2, GL_FLOAT, GL_FALSE, sizeof(SolidVertex),
                             place + offsetof(SolidVertex, texturePosition));
}

void SolidCard::UseTexture(const std::shared_ptr<const PaintedTexture>& texture)
{
    SDL_GL_BindTexture(texture->GetOnCard(), nullptr, nullptr);
    if (!hasSmallCopies) return;

    auto [kept, isNew] = textures.try_emplace(texture.get(), KeptTexture{texture, 0});
    // A new entry starts with 0 changes, which may equal the texture's count, so isNew is asked as
    // well. For known textures the small copies are made again only when the count differs.
    if (isNew || kept->second.changes != texture->GetChanges()) gl.glGenerateMipmap(GL_TEXTURE_2D);
    kept->second.changes = texture->GetChanges();
    // Set at each use, because Draw puts the plain filter back after its triangles.
    gl.glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR_MIPMAP_LINEAR);
}

void SolidCard::ForgetUnused()
{
    std::erase_if(textures, [](const auto& entry) { return entry.second.texture.expired(); });
    std::erase_if(meshes,
                  [](const auto& entry)
                  {
                      const bool isUnused = entry.second.mesh.expired();
                      // The buffer on the card is known only to this entry, so it is deleted
                      // before the entry goes; the entries of textures hold nothing on the card.
                      if (isUnused) gl.glDeleteBuffers(1, &entry.second.buffer);
                      return isUnused;
                  });
}

} // namespace engine

#pragma once

#include "engine/Event.h"
#include "engine/FrameDrawList.h"

#include <array>
#include <cstdint>
#include <vector>

class Camera;
class Shader;

// Draws what the cameras see. It needs a GL context, which the window brings; without one nothing is drawn or even
// decoded until somebody asks for a picture.
class Graphics
{
public:
    // Draws the present frame into the window; then call Window::Present. Does nothing without a window. Everything is
    // shown between the last two steps: 0 the one before last, 1 the last.
    static void DrawFrame(float shareOfStep = 1);

    // The present frame as a picture, with or without a window; 0: the screen's own size. Empty after a log line if the
    // system can't draw at all. Of one camera alone, if it is given.
    static Image ReadPicture(int32_t width = 0, int32_t height = 0, float shareOfStep = 1,
                             const Camera* only = nullptr);

    // Before each frame or picture that is drawn: what only shows takes its place now, between the last two steps.
    // While nobody looks it needs none.
    static inline Event<> OnBeforeDrawing;

    static void Finish(); // waits until everything is drawn: for whoever measures

    static bool IsRunning(); // there is a context to draw with

    // What takes part; renderers and cameras enter themselves while they are enabled.
    static void Add(Renderer* renderer);
    static void Remove(Renderer* renderer);
    static void Add(Camera* camera);
    static void Remove(Camera* camera);
    static const std::vector<Camera*>& Cameras(); // in the order of creation

private:
    friend class Texture;
    friend class Window;

    static void Start(); // the context is current
    static void Stop(); // the same; pictures come back when next drawn

    static void DrawScene(float shareOfStep, int32_t width, int32_t height, const Camera* only = nullptr);
    static void DrawCameras(int32_t width, int32_t height, const Camera* only);
    static void DrawCamera(const Camera& camera, const Rect& area);
    static void DrawThrough(const std::shared_ptr<Material>& material, const Rect& area); // what is there so far

    struct ViewUniforms // from the world to the card's -1 to 1
    {
        std::array<float, 4> axes;
        std::array<float, 2> origin;
    };
    static void DrawBatches(const ViewUniforms& view, const Rect& area); // of the present list
    static void UseBatch(const FrameDrawList::Batch& batch, const ViewUniforms& view);
    static void CompileProgram(const Shader& shader);
    static void ForgetPrograms(); // the context has ended
    static void BindTexture(Texture& texture, int32_t level = 0);

    static void Upload(Texture& texture);
    static void UpdateTexture(Texture& texture, int32_t x, int32_t y, const Image& part);
    static void Forget(Texture& texture);
};

using Hollowmarch.Engine;
using SkiaSharp;

namespace Hollowmarch.Desktop;

/// <summary>A moving bar, a mark for every click and the frame rate, until there is a game to show.</summary>
internal static class FirstScene
{
    public static void Build()
    {
        Loop.Current!.Add(new Painting());
        new SceneObject("clicks").Add<ClickMarks>();
    }

    private sealed class ClickMarks : Behaviour
    {
        public static readonly List<Vector2> Marks = [];

        protected override void OnFrame()
        {
            foreach (var finger in Input.Fingers)
            {
                if (finger.Phase == FingerPhase.Up)
                    Marks.Add(finger.Position);
            }
            if (Input.KeyPressed(Key.Escape))
                App.Quit();
        }

        protected override void OnPause(bool paused) => Log.Info(paused ? "Paused" : "Resumed");

        protected override void OnQuit() => Log.Info($"Closed after {Time.FrameCount} frames in {Time.UnscaledNow:0.0} s");
    }

    private sealed class Painting : IFrameLayer
    {
        private readonly SKPaint paint = new() { IsAntialias = true };
        private readonly SKFont font = new(SKTypeface.Default, 60);

        public int Order => 0;

        public void Draw(DrawContext context)
        {
            var canvas = context.Canvas;
            canvas.Clear(new SKColor(0xFF7FA66A));
            canvas.Scale(context.Scale);
            paint.Color = new SKColor(0xFFFFF4DC);
            canvas.DrawRoundRect(100, Screen.Height - 300, 100 + (Screen.Width - 300) * (float)(Time.Now / 2 % 1), 60, 30, 30, paint);
            canvas.DrawText($"{1 / Time.UnscaledDeltaTime:0}", 60, 100, SKTextAlign.Left, font, paint);
            foreach (var mark in ClickMarks.Marks)
                canvas.DrawCircle(mark.x, Screen.Height - mark.y, 40, paint);
        }
    }
}

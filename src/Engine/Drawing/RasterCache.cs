using System.Collections.Concurrent;
using SkiaSharp;

namespace Hollowmarch.Engine;

/// <summary>Has pixel copies drawn off the main thread and puts them onto atlas pages.</summary>
internal static class RasterCache
{
    /// <summary>
    /// Pages that have not been seen for so many frames go when they take much room together, and sooner when they take
    /// more: each size of a window that is being resized leaves its own.
    /// </summary>
    private const int OldAge = 600;

    private const long MuchRoom = 12_000_000;

    /// <summary>After so many frames, two minutes, they go in any case: most belong to a popup that has been closed.</summary>
    private const int GreatAge = 7200;

    private static readonly BlockingCollection<(CachedPicture Copy, SKImage? Image, int Round)> Finished = [];
    private static readonly List<AtlasPage> Pages = [];
    private static GRContext? graphics;
    private static int round;
    private static int underWay;

    /// <summary>True draws each copy within the request itself, and waits for those that were requested before: for pictures of a moment.</summary>
    public static bool AtOnce { get; set; }

    /// <summary>Counts drawn frames.</summary>
    public static long Frame { get; private set; }

    public static void Request(CachedPicture copy)
    {
        if (AtOnce)
        {
            Place(copy, Make(copy));
            return;
        }
        underWay++;
        ThreadPool.UnsafeQueueUserWorkItem(static request =>
        {
            SKImage? image = null;
            try
            {
                image = Make(request.copy);
            }
            catch (Exception exception)
            {
                Log.Exception(exception, "drawing a picture");
            }
            Finished.Add((request.copy, image, request.round));
        }, (copy, round), preferLocal: false);
    }

    /// <summary>Takes in what was finished since the last frame.</summary>
    /// <param name="card">The graphics card's context; nothing when the processor draws.</param>
    public static void BeginFrame(GRContext? card)
    {
        graphics = card;
        Frame++;
        TakeIn(AtOnce);
        if (Frame % 60 == 0)
            ClearUp();
    }

    /// <summary>The graphics card may have lost its pages: what was seen last is drawn once more, and the rest forgotten.</summary>
    public static void Renew(GRContext? card)
    {
        graphics = card;
        card?.PurgeResources(); // what Skia keeps there by itself: letters, and images from the processor
        AtlasPage[] lost = [.. Pages];
        Pages.Clear();
        foreach (var page in lost)
            page.SeenSince(Frame - 1).ForEach(Request);
        TakeIn(all: true);
        foreach (var page in lost)
            page.Dispose();
    }

    /// <summary>Forgets all pages. Copies that are being drawn are thrown away when they come.</summary>
    public static void Reset()
    {
        round++;
        AtOnce = false;
        foreach (var page in Pages)
            page.Dispose();
        Pages.Clear();
    }

    /// <param name="all">Waits for those that are still being drawn.</param>
    private static void TakeIn(bool all)
    {
        while (underWay > 0 && Finished.TryTake(out var done, all ? Timeout.Infinite : 0))
        {
            underWay--;
            if (done.Round == round && done.Image != null)
                Place(done.Copy, done.Image);
            else
                done.Image?.Dispose();
        }
    }

    private static SKImage Make(CachedPicture copy)
    {
        using var surface = SKSurface.Create(new SKImageInfo(copy.Width, copy.Height));
        using var paint = copy.Effect.IsPlain ? null : new SKPaint { ColorFilter = copy.Effect.Filter };
        if (paint != null)
            surface.Canvas.SaveLayer(paint);
        copy.Artwork.Draw(surface.Canvas, copy.Width, copy.Height);
        if (paint != null)
            surface.Canvas.Restore();
        return surface.Snapshot();
    }

    private static void Place(CachedPicture copy, SKImage image)
    {
        foreach (var page in Pages)
        {
            if (page.TryAdd(copy, image))
                return;
        }
        var fresh = AtlasPage.For(image, graphics);
        Pages.Add(fresh);
        if (!fresh.TryAdd(copy, image))
            throw new InvalidOperationException("A new page has no room");
    }

    private static void ClearUp()
    {
        var room = 0L;
        foreach (var page in Pages)
            room += page.Area;
        for (var i = Pages.Count - 1; i >= 0; i--)
        {
            var page = Pages[i];
            var lastUnseen = Frame - (room > MuchRoom ? OldAge * MuchRoom / room : GreatAge);
            var seen = page.AreaSeenSince(lastUnseen);
            if (seen == 0)
            {
                room -= page.Area;
                page.Dispose();
                Pages.RemoveAt(i);
            }
            else if (page.CloseIfSparse(seen))
            {
                // Drawn once more, it comes to another page, and this one can go the next time.
                page.SeenSince(lastUnseen).ForEach(Request);
            }
        }
    }
}

using Hollowmarch.Engine;
using Xunit;

namespace Hollowmarch.Desktop.Tests;

/// <summary>The program itself, in a real window and with a real mouse.</summary>
public sealed class PlayTests : IDisposable
{
    private const int Width = 600;
    private const int Height = 1000;

    private readonly string data = Directory.CreateTempSubdirectory("play-").FullName;
    private readonly Display display = new(Width, Height);

    public void Dispose()
    {
        display.Dispose();
        Directory.Delete(data, recursive: true);
    }

    [Fact]
    public void What_the_player_did_is_there_at_the_next_start()
    {
        var plan = new CampPlan(data);
        int[] picture = [];
        using (var game = new GameWindow(display, data))
        {
            Patience.Until(() => game.IsStarting && HasPicture, "the splash screen");
            game.EnterCamp();
            SaveByMinimising(game);
            plan.LookAt(data, game.Width, game.Height);
            // The bar below the camp stays where it is, and the next press is one of its own.
            game.DragOut(new Vector2(0.5f, 0.05f));
            foreach (var (from, to) in plan.Drags)
                game.Drag(from, to);
            game.ClickAhead(plan.Garden);
            // The hands may still be at work when the window goes, and go on afterwards.
            Patience.Until(() =>
            {
                // A window that has only just come back may still lack parts of its picture.
                picture = display.Look();
                if (plan.FindMissing(SaveByMinimising(game)) is not { } missing)
                    return null;
                // The first tap asks. The next one pays if there was time to read, which a busy program may not have seen pass.
                game.Click(plan.Fog);
                Thread.Sleep(1000);
                return missing;
            });
            Assert.Equal(0, game.Close());
        }

        var camp = SavedCamp.Read(data);
        Assert.Null(plan.FindMissing(camp));
        using (var game = new GameWindow(display, data))
        {
            game.EnterCamp();
            Patience.Until(() => Likeness(picture, display.Look()) > 0.9, "the picture from before");
            Assert.Equal(0, game.Close());
        }
        Assert.Equal(camp.Objects, SavedCamp.Read(data).Objects);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_camp_is_saved_when_the_session_ends(bool displayHangs)
    {
        using var game = new GameWindow(display, data);
        game.AcceptTerms();
        game.EnterCamp();
        if (displayHangs)
        {
            display.Freeze();
            game.AskToEnd();
        }
        else
        {
            display.CutOff();
        }
        game.WaitForEnd();
        Assert.NotEmpty(SavedCamp.Read(data).Objects);
    }

    [Fact]
    public void A_new_player_accepts_the_terms_once()
    {
        using (var game = new GameWindow(display, data))
        {
            game.AcceptTerms();
            Assert.Equal(0, game.Close());
        }
        using (var game = new GameWindow(display, data))
        {
            game.EnterCamp();
            Assert.Equal(0, game.Close());
        }
    }

    [Fact]
    public void A_small_display_of_few_colours_shows_all_of_the_window()
    {
        using var small = new Display(960, 540, depth: 16);
        using var game = new GameWindow(small, data);
        game.AcceptTerms();
        Assert.InRange(game.Height, 1, 540);
        Assert.Equal(0, game.Close());
    }

    private SavedCamp SaveByMinimising(GameWindow game)
    {
        var before = SavedCamp.Read(data).Written;
        game.Minimise();
        Patience.Until(() => SavedCamp.Read(data).Written != before, "the save");
        game.Restore();
        Patience.Until(() => HasPicture, "the picture after the window has come back");
        return SavedCamp.Read(data);
    }

    /// <summary>No single point can tell, as the mouse may lie there. An empty window has few colours.</summary>
    private bool HasPicture => display.Look().Distinct().Count() > 1000;

    /// <summary>The part of the pixels that are the same.</summary>
    private static double Likeness(int[] first, int[] second) =>
        (double)first.Zip(second).Count(static pixels => pixels.First == pixels.Second) / first.Length;
}

/*
 * Starts the framework in a headless host and checks the order of the core services, the moment
 * QVApp counts as initialised, and what the player sees when a core service fails. A fresh
 * FrameworkHost comes with every test, as xUnit builds a new instance of the class each time. To
 * act in the middle of a start, a test hooks Log.Written and waits for a given line, so the
 * wording of the log is part of what these tests rely on.
 */
using System.Text.RegularExpressions;
using Hollowmarch.Engine;
using Quorvel.Framework;
using Xunit;

namespace Hollowmarch.Framework.Tests;

public sealed class QVAppTests : IDisposable
{
    private readonly FrameworkHost framework = new();

    private Action<LogEntry>? listener;

    public void Dispose()
    {
        // The event is static and would keep the handler after the test. Where no listener was set
        // this removes null, which does nothing.
        Log.Written -= listener;
        framework.Dispose();
    }

    [Fact]
    public void Core_services_wake_and_start_one_after_the_other_and_the_privacy_gate_opens_the_rest()
    {
        var completed = 0;
        EventDispatcher.AddEventListener("qvapp-init-complete", (_, _) => completed++);

        FrameworkHost.Start();
        Assert.False(QVApp.Initialized);
        framework.Host.Step();
        framework.Host.Step();
        // The second start must change nothing: the service lines below still occur once and the
        // completion count stays at 1.
        FrameworkHost.Start();

        string[] order = ["IPersistencyService", "IUserService", "IAnalyticsService", "IIDService", "IComplianceService", "ITaskSchedulerService", "IABTestService"];
        Assert.Equal(
            order.SelectMany(static name => new[] { $"{name} is awake", $"{name} is started" }),
            framework.Lines.Select(static line => Regex.Match(line, @"Service "".*\.(\w+)"" (is \w+)!")).Where(static m => m.Success)
                .Select(static m => $"{m.Groups[1]} {m.Groups[2]}"));
        Assert.Equal(1, completed);
        Assert.Equal(("hollowmarcha", QVEnvironment.PRODUCTION, "production"), (QVApp.AppID, QVApp.Environment, QVApp.EnvironmentStr));
    }

    [Fact]
    public void A_privacy_gate_that_opens_while_services_still_start_is_not_missed()
    {
        // The event goes out inside the log call, while services are still being loaded. No frame
        // is stepped afterwards, so Start itself must take notice of it.
        DuringTheLineWith("ITaskSchedulerService\" is awake!", static () => EventDispatcher.DispatchEvent("compliance-boot-complete"));
        FrameworkHost.Start();
        Assert.True(QVApp.Initialized);
    }

    [Fact]
    public void A_core_service_that_fails_stops_the_start_and_is_shown_to_the_player()
    {
        DuringTheLineWith("Syncing databases!", static () => throw new IOException("disk on fire"));

        Assert.ThrowsAny<Exception>(FrameworkHost.Start);
        framework.Host.Run(0.1f);

        Assert.False(QVApp.Initialized);
        var screen = Scene.Current.FindByName("StartErrorScreen")!;
        Assert.Contains("IPersistencyService", screen.Find("Reason")!.Need<Label>().Text);
        framework.Host.Click(screen.Find("Quit")!.Rect.LocalToScreen(Vector2.Zero));
        Assert.True(framework.Host.QuitRequested);
    }

    private void DuringTheLineWith(string text, Action action)
    {
        // The field keeps the very delegate that is subscribed, so that Dispose can remove it. It
        // holds one listener, so call this once per test.
        Log.Written += listener = entry =>
        {
            if (entry.Text.EndsWith(text))
                action();
        };
    }
}

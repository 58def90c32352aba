using Hollowmarch.Engine;
using Quorvel.Framework;
using Quorvel.Pinegrove;
using Xunit;

namespace Hollowmarch.Game.Tests;

/// <summary>Shows Lantern Night at several window sizes. The pictures land in artifacts/gallery, to be looked at.</summary>
public sealed class EventGalleryTests
{
    [Theory]
    [InlineData(1125, 2436)]
    [InlineData(1280, 720)]
    public void Lantern_night_from_the_first_word_to_the_last_gift(int width, int height)
    {
        using var night = new LanternNight(width, height);
        night.GoTo(night.Dates.teaserStartTime + 60);
        Look("teaser-entry");
        night.Open();
        Look("teaser");
        night.GoTo(night.Dates.eventStartTime + 5000);
        night.Event.ReplaceEventProgression(140);
        night.Open();
        Look("started");
        UIManager.Instance!.HideAllPopups();
        night.Game.Run(0.5f);
        Look("started-entry");
        night.Enter();
        UIManager.Instance.HideAllPopups();
        night.Game.Run(0.5f);
        Look("stage");
        CreateGameEventSystem.AddActiveEventProgression(30);
        Look("sparks", 0.6f);
        night.Game.Run(2);
        DialoguePopup.LoadDialogue("Dialogues/talk_lantern_3");
        Look("talk", 5);
        UIManager.Instance.HideAllPopups();
        night.Event.isGameEventStoryEnded = true;
        night.Open();
        Look("story-end");
        night.Game.Host.Key(Key.Escape);
        night.WaitForCamp();
        night.GoTo(night.Dates.eventEndTime + 60);
        night.Open();
        Look("ended");
        night.Game.Press("Open my gifts");
        Look("buy");
        UIManager.Instance.HideAllPopups();
        night.Game.Run(0.5f);
        Look("ended-entry");
        Backend.Current.StandIn.Get<StandInTime>().Fault = StandInFault.Hangs;
        GameServices.TimeService.FetchServerTime();
        Look("offline-entry");
        night.Open();
        Look("offline");
        Assert.Empty(night.Game.Faults);

        void Look(string name, float seconds = 1)
        {
            night.Game.Run(seconds);
            night.Game.Picture(GalleryFolder.File($"event-{name}-{width}"));
        }
    }
}

using Newtonsoft.Json;

namespace Quorvel.Pinegrove;

/// <summary>When an event comes again.</summary>
public sealed partial class EventConfigComponent
{
    /// <summary>Seconds from one time to the next of an event that comes again and again; 0 for one that does not.</summary>
    [JsonProperty]
    private int repeatAfter { get; set; }

    /// <summary>Seconds from the event's first time to the present one. The packs that are sold with it come as much later.</summary>
    internal int Delay { get; private set; }

    /// <summary>Moves the dates of an event that comes again to its present or next time.</summary>
    public void Return(long now)
    {
        if (repeatAfter <= 0 || now < eventEndDate)
            return;
        var later = ((now - eventEndDate) / repeatAfter + 1) * repeatAfter;
        if (eventEndDate + later > int.MaxValue)
            return;
        Delay += (int)later;
        teaserDateEpoch += (int)later;
        eventStartDate += (int)later;
        eventEndDate += (int)later;
    }
}

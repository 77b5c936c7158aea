using Nelvora.Game.Lobby.Icons;
using Quillfen.Nelvora.Common.Common;
using Quillfen.Nelvora.LiveOps.Runtime;

namespace Nelvora.Game.LiveOps;

/// <summary>What an event's icon shows, and what a tap opens.</summary>
public sealed class EventIconData(string id, int priority, Action open) : IIconData, ITimeData, IGenericBadgeIndicatorData
{
    public string Id => id;
    public int Priority => priority;
    public BindableProperty<TimeSpan> TimeLeft { get; } = new();
    public BindableProperty<bool> BadgeIndicatorEnabled { get; } = new();

    /// <summary>Set when only the result is left to see.</summary>
    public bool IsOver { get; set; }

    /// <summary>Event-specific data for icons that understand it.</summary>
    public object? Details { get; set; }

    public void Open() => open();

    /// <summary>Both times are in milliseconds. It is cheap enough to be called in every frame.</summary>
    public void Count(long now, long end)
    {
        var left = end == LiveOpsUtility.EndlessTimeStamp
            ? LiveOpsUtility.EndlessTimeSpan
            : TimeSpan.FromSeconds(Math.Max(0, (end - now + 999) / 1000));
        if (TimeLeft.Value != left)
            TimeLeft.Value = left;
    }
}

/// <summary>An event's way into the lobby. Derive from it and name it.</summary>
public abstract class EventIcon(string picture, string name) : LobbyIcon(picture, name)
{
    public override void OnClickOnline() => (IconData as EventIconData)?.Open();
}

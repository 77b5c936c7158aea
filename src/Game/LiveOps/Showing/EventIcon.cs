using Nelvora.Engine.Canvases;
using Nelvora.Game.Lobby.Icons;
using Quillfen.Nelvora.Common;
using Quillfen.Nelvora.Common.Common;
using Quillfen.Nelvora.LiveOps.Runtime;
using Quillfen.Nelvora.Rewards.Runtime;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.LiveOps;

/// <summary>What an event's icon shows, and what a tap opens.</summary>
public sealed class EventIconData(string id, int priority, Action open) : IIconData, ITimeData, IGenericBadgeIndicatorData
{
    public string Id => id;
    public int Priority => priority;
    public BindableProperty<TimeSpan> TimeLeft { get; } = new();
    public BindableProperty<bool> BadgeIndicatorEnabled { get; } = new();

    /// <summary>Set it before the mark.</summary>
    public bool IsPrizeWaiting { get; set; }

    /// <summary>What the player wins next. Its first part stands beside the icon.</summary>
    public BindableProperty<GenericRewardsData?> Prize { get; } = new();

    /// <summary>What the event itself has to show, for an icon that knows it.</summary>
    public object? Details { get; set; }

    public void Open() => open();

    /// <summary>Both in milliseconds. It may be called with every frame.</summary>
    public void Count(long now, long end)
    {
        var left = end == LiveOpsUtility.EndlessTimeStamp ? LiveOpsUtility.EndlessTimeSpan : TimeSpan.FromSeconds(Math.Max(0, (end - now + 999) / 1000));
        if (TimeLeft.Value != left)
            TimeLeft.Value = left;
    }
}

/// <summary>An event's way into the lobby: its picture, its next prize, the time that is left, and a mark when something waits. Derive from it and name it.</summary>
public abstract class EventIcon : IconView
{
    protected EventIcon(string picture, string name)
    {
        var time = TileNote("");
        var tile = Tile(picture, name, time, OnClick).SceneObject.With(this);
        // The picture may stand elsewhere in the lobby, too.
        tile.Name = GetType().Name;
        var plate = time.SceneObject.Parent!;
        var mark = Badge("!").SceneObject.Parent!.At(66, 66);
        tile.Add(mark);
        tile.Add(new IconTimerView(plate.Add(new TimerView(time, TimeFormatterKind.LegacyDurationFormatter)), plate));
        tile.Add(new GenericBadgeIndicatorView(mark));
        tile.Add(new IconPrizeView());
    }

    public override void OnClickOnline() => (IconData as EventIconData)?.Open();
}

using Quillfen.Nelvora.Common;
using Quillfen.Nelvora.GenericProgress.Runtime;
using Quillfen.Nelvora.Rewards.Runtime;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.GenericProgressLiveOp.Runtime;

/// <summary>The end of the trip. It is always visible, with small pictures of the chest's contents. A tap shows the amounts.</summary>
internal sealed class TreasureCloud : Component, IEachFrame
{
    /// <summary>The position of its middle, below the screen's upper edge.</summary>
    public const float Highest = 622;

    private readonly TripSight _sight;
    private readonly float _aboveIt;
    private readonly ContainerRewardsHolderView _contents = new();
    private readonly RewardsHolderView _promise = new() { PictureSize = 74, EnableTooltipButton = false, _hideText = true, _hideInfoIcon = true };
    private IGenericProgressAnalyticsService _reports = null!;

    /// <param name="sight">The visible part of the way.</param>
    /// <param name="aboveIt">How far the way continues above the treasure.</param>
    public TreasureCloud(TripSight sight, float aboveIt)
    {
        _sight = sight;
        _aboveIt = aboveIt;
        Chest = Pressable(ChestOf(1, isOpen: false), "treasure", _contents.ShowTooltip).SceneObject;
        Chest.Add(_contents);
        Group(0, 0, Cloud.At(0, 0), Chest.At(0, 136), _promise.At(0, -40), Twinkles(520, 300).At(0, 160)).Top(Highest).With(this);
    }

    public SceneObject Cloud { get; } = Icon("tripCloud", 620).SceneObject;
    public SceneObject Chest { get; }

    /// <summary>The contents of the chest, shown when the player has reached it.</summary>
    public RewardsHolderView Prizes { get; } = new() { PictureSize = 196, HasLargePictures = true, _hideInfoIcon = true };

    [Inject]
    public void Inject(IGenericProgressAnalyticsService reports) => _reports = reports;

    public static SceneObject ChestOf(float scale, bool isOpen) => Group(420 * scale, 300 * scale,
        Icon("coins3", 130 * scale).At(-150 * scale, -52 * scale),
        Icon("coinPile", 116 * scale).At(154 * scale, -64 * scale),
        Icon(isOpen ? "chestOpen" : "chest", 262 * scale).At(0, 0),
        Icon("gem", 66 * scale).SceneObject.Turn(-12).At(104 * scale, -94 * scale));

    public void Show(string eventId, GenericProgressMission treasure)
    {
        List<IGenericRewardData> prizes = [.. ((treasure.Rewards ?? treasure.LegacyRewards)?.Rewards ?? []).SelectMany(static reward =>
            reward is GenericRewardChestData chest ? chest.RewardItems : [reward])];
        var analytics = new TooltipAnalyticData(GenericProgressConst.GPE, eventId, treasure.MissionIndex)
        {
            ExtraAnalytics = _reports.GetTooltipAnalyticData(eventId, treasure.MissionIndex),
        };
        _contents.SetRewards(prizes, analytics);
        Prizes.SetRewards(new(prizes), analytics);
        _promise.SetRewards(new(prizes), analytics);
    }

    public void EachFrame()
    {
        var height = _sight.Scroll.Content.Size.Y - _aboveIt;
        Placing.RectOf(SceneObject).AnchoredPosition = new Vector2(
            CloudPlace.TreasureSide(_sight.CloudsAhead(height)), -MathF.Max(_sight.DepthOf(height), Highest));
    }
}

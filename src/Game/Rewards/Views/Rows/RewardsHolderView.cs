using Quillfen.Nelvora.Common;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.Rewards.Runtime;

/// <summary>A place elsewhere for the reward that stands at this one of the row, counted from 0.</summary>
public sealed record DynamicRewardContainer(int Index, SceneObject? Container);

/// <summary>Shows rewards in rows. A tap on a chest or pack shows its contents.</summary>
public sealed class RewardsHolderView : RewardsHolderViewBase
{
    private const string Tag = "rewards";
    private const float GapAfterAmount = 0.36f, AmountBelow = 0.17f;

    private readonly LayoutGroup _row;

    public float PictureSize = 110;

    /// <summary>The gap between two pictures, as a share of their size.</summary>
    public float Gap = 0.2f;
    public bool _hideRewards, _hideText, _hideInfoIcon, _ignoreRewardSiblingIndexModification;

    /// <summary>Pictures with more to see, where there is room for them.</summary>
    public bool HasLargePictures;

    /// <summary>Few pictures are larger than many: in a popup that is about them, they fill their width.</summary>
    public bool IsAsLargeAsCanBe;

    /// <summary>Rows stand below each other in columns, for many rewards.</summary>
    public bool HasColumns;

    /// <summary>Amounts stand beside their pictures: for small ones, and where a row has more width than height.</summary>
    public bool HasAmountsBeside;
    public RewardTextAttributes? Attributes;

    /// <summary>Before numbers of things; coins and times never have it.</summary>
    public string AmountPrefix = "x";
    public Vector3? _newTooltipScale;
    public List<DynamicRewardContainer> _dynamicRewardContainer = [];

    public RewardsHolderView() : this(0) { }

    /// <param name="width">Rewards that don't fit into this width go into the next row. With 0, the row is as wide as its rewards.</param>
    public RewardsHolderView(float width)
    {
        Group(width, 0).With(this);
        _row = SceneObject.Add(new LayoutGroup { Flow = width > 0 ? Flow.Wrap : Flow.Row, FitsWidth = width == 0, FitsHeight = true });
    }

    /// <summary>If true, a tap on a chest or pack shows its contents. Applies to rewards that are set afterwards.</summary>
    public bool EnableTooltipButton { get; set; } = true;

    /// <summary>Between many rows, only more air shows to which picture an amount belongs.</summary>
    private float LineGap => HasColumns ? 0.52f : 0.34f;

    /// <summary>Each in its place, in the order of the row.</summary>
    public IReadOnlyList<RewardView> Views => RewardsHolder.Views;

    /// <summary>The distance from one reward to the next, and from one row to the next.</summary>
    public Vector2 Pitch => PictureSize * new Vector2(1 + Gap, 1 + LineGap);

    /// <summary>The height of all rows that are shown, with the amounts.</summary>
    public float RowsHeight => LinesOf(Views.Count).Rows * Pitch.Y - PictureSize * (LineGap - AmountBelow);

    /// <summary>The width of all rewards side by side, with the amounts.</summary>
    public float RowWidth => Views.Sum(static view => view.Room.X) + Math.Max(Views.Count - 1, 0) * _row.Gap.X;

    public override void SetRewards(GenericRewardsData? rewardsData, TooltipAnalyticData tooltipAnalyticData)
    {
        ClearAndDestroyRewards();
        if (_hideRewards || rewardsData == null)
            return;
        this.Served();
        var shown = RewardsUtil.AggregateByType(rewardsData.Rewards);
        if (IsAsLargeAsCanBe)
            PictureSize = shown.Count switch { <= 3 => 190, <= 6 => 170, <= 8 => 154, _ => 128 };
        // An amount beside its picture must not seem to belong to the next one.
        _row.Gap = PictureSize * new Vector2(HasAmountsBeside ? GapAfterAmount : Gap, LineGap);
        _row.Padding = EvenRows(shown.Count);
        if (HasColumns)
        {
            _row.Flow = Flow.Grid;
            _row.Columns = LinesOf(shown.Count).InRow;
            _row.CellSize = new(CellWidth, PictureSize);
        }
        var options = new GenericRewardOptions
        {
            Analytics = tooltipAnalyticData,
            TooltipScale = _newTooltipScale,
            HasTooltip = EnableTooltipButton,
            HidesInfoIcon = _hideInfoIcon,
            ShowsAmount = !_hideText,
        };
        foreach (var (index, reward) in shown.Index())
        {
            if (reward is not (GenericRewardData or LegacyChestRewardData
                or GenericRewardChestData or GenericRewardPackData or GenericRewardCardData))
            {
                Logger?.Error(
                    $"Unrecognized implementation of IGenericRewardData, Type: {reward.Type}, Name: {reward.Name}, The user does not see the rewards",
                    Tag);
                return;
            }
            if (CreateView(reward, options) is { } slot)
                AttachViewToContainer(slot, index);
        }
    }

    /// <summary>For the rows from now on: one place like this takes all rewards.</summary>
    public void OverrideEntityView(EntityWrapperView template) => EntityWrappers.OverrideEntity(template);

    public void HideView() => SceneObject.Active = false;
    public void ClearChildrenViews() => ClearAndDestroyRewards();
    public void ClearAndDestroyRewards() => RewardsHolder.ClearViews();

    /// <summary>Returns the number of rows for this many rewards, and the number of rewards in the longest row.</summary>
    public (int Rows, int InRow) LinesOf(int count)
    {
        if (_row.Flow == Flow.Row)
            return (1, count);
        var most = Math.Max((int)((Placing.RectOf(SceneObject).SizeDelta.X + PictureSize * Gap) / (CellWidth + PictureSize * Gap)), 1);
        // Chooses the number of columns that leaves the fewest places free.
        if (HasColumns && count > most)
            most = Enumerable.Range(most / 2 + 1, most - most / 2).Reverse().MinBy(columns => (columns - count % columns) % columns);
        var rows = Math.Max((count + most - 1) / most, 1);
        return (rows, HasColumns ? Math.Min(count, most) : (count + rows - 1) / rows);
    }

    /// <summary>In columns, each reward has more width, so that wide amounts fit.</summary>
    private float CellWidth => PictureSize * (HasColumns ? 1 + Gap : 1);

    protected override EntityWrapperView MakeEntity()
    {
        var slot = EntityWrapperView.Of(PictureSize);
        slot.Attributes = Attributes;
        slot._rewardAmountPrefix = AmountPrefix;
        slot.IsAmountBeside = HasAmountsBeside;
        return slot;
    }

    /// <summary>Six that don't fit into one row take two of three, not one of five and a lonely one.</summary>
    private Margins EvenRows(int count)
    {
        var (rows, inRow) = LinesOf(count);
        if (_row.Flow != Flow.Wrap || HasAmountsBeside || HasColumns || rows == 1)
            return default;
        // A wide amount may need a little more than its picture.
        var free = Placing.RectOf(SceneObject).SizeDelta.X - (inRow + 0.45f) * Pitch.X;
        return free > 0 ? new Margins(free / 2, 0, free / 2, 0) : default;
    }

    private EntityWrapperView? CreateView(IGenericRewardData reward, GenericRewardOptions options) => reward switch
    {
        GenericRewardData basic => CreateGiftView(basic, options),
        LegacyChestRewardData chest => RewardsHolder.CreateChestView(chest, WithChest(options, $"{chest.ChestType}")),
        GenericRewardChestData => RewardsHolder.CreateGenericRewardView(reward, WithChest(options, reward.Name) with { ShowsAmount = false }),
        GenericRewardCardData card => RewardsHolder.CreateCardItemView(card),
        _ => RewardsHolder.CreateGenericRewardView(reward, options),
    };

    private EntityWrapperView? CreateGiftView(GenericRewardData reward, GenericRewardOptions options)
    {
        var gift = RewardsUtil.CreateGiftDataFromGenericReward(reward);
        // Which currency it is, nobody can tell from a picture alone.
        var isDynamic = reward.Type == GenericRewardData.Dynamic;
        options = options with { ShowsAmount = isDynamic || options.ShowsAmount };
        var slot = reward is GenericRewardConfigData promised ? RewardsHolder.CreateConfigItemView(promised, options, HasLargePictures)
            : isDynamic ? RewardsHolder.CreateGenericRewardView(reward, options)
            : RewardsHolder.CreateItemView(gift, options.ShowsAmount, HasLargePictures);
        if (slot == null)
            Logger?.Error($"Failed to create item view for dynamic reward: {reward.Name}. The user does not see the rewards", Tag);
        else
            NotifyOfReward(gift);
        return slot;
    }

    private void AttachViewToContainer(EntityWrapperView slot, int index)
    {
        if (!_ignoreRewardSiblingIndexModification)
            slot.SceneObject.SiblingIndex = index;
        if (_dynamicRewardContainer.Find(place => place.Index == index)?.Container is not { } container)
            return;
        container.Active = true;
        container.Add(slot.SceneObject);
    }

    private static GenericRewardOptions WithChest(GenericRewardOptions options, string? chest) =>
        options with { Analytics = options.Analytics with { RewardChest = options.Analytics.RewardChest ?? chest } };
}

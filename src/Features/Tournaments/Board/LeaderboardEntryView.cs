using Nelvora.Engine.Drawing;
using Nelvora.Game.Credentials.Players;
using Nelvora.Game.Presentation.Localization;
using Quillfen.Nelvora.Common;
using Quillfen.Nelvora.Localization;
using Quillfen.Nelvora.Rewards.Runtime;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.Tournament.Runtime;

/// <summary>One player on the board, with rank, name, points, and the rank's reward.</summary>
public sealed class LeaderboardEntryView : Component, IRow<LeaderboardEntryModel>
{
    private const float CoinSize = 64, LonePrizeSize = 76;

    private readonly Func<TooltipAnalyticData>? _tooltip;
    private readonly SceneObject _contentRect;
    private readonly AvatarDisplayer _avatar = new(PlayerRow.PictureSize);
    private readonly RewardsHolderView _rewardsHolder = new() { PictureSize = PlayerRow.PrizeSize, _hideInfoIcon = true, HasAmountsBeside = true };
    private readonly LocalizedText _coins = Label("", Ink.At(58), 102, align: 1);
    private readonly SceneObject _sum;
    private readonly PlayerRow _row;

    /// <param name="tooltip">The data for reports of players who look at a prize.</param>
    /// <param name="isOwn">The player's own row lies over the board, wider than it.</param>
    public LeaderboardEntryView(Func<TooltipAnalyticData>? tooltip, bool isOwn = false)
    {
        _tooltip = tooltip;
        _sum = Group(PlayerRow.PrizeWidth - PlayerRow.ChestSize, PlayerRow.Height, Icon("coin", CoinSize).Left(2), _coins.Right(0));
        _row = new(_avatar.SceneObject, Group(PlayerRow.PrizeWidth, PlayerRow.Height, _rewardsHolder.Left(0), _sum.Right(0)), isPinned: isOwn);
        var size = Placing.RectOf(_row).SizeDelta;
        Group(size.X, size.Y, _contentRect = _row.SceneObject.At(0, 0)).With(this);
    }

    public GenericRewardsData? Rewards { get; private set; }
    public int Rank { get; private set; }
    internal SceneObject Contents => _row.Contents;

    public void SetData(LeaderboardEntryModel model)
    {
        _row.PlayerName.SetNonLocalizedText(Markup.Escape(model.name));
        _row.Paint(model.isPlayer, HasPass(model.frameIndex));
        _row.SetScore(model.accumulationPoints);
        _avatar.Initialize(model.iconId, model.SocialAvatarUrl, model.frameIndex);
        SetRank(model.rank);
        SetRewards(model.rewardsData);
        SetHidden(model.hidden);
        // The row may have moved aside for a player who climbed.
        Placing.RectOf(this).MotionOffset = Vector2.Zero;
    }

    /// <summary>Players with a pass have their names in another style.</summary>
    internal static TextStyle NameStyle(int frameIndex) => HasPass(frameIndex) ? PlayerRow.WithFrame : Ink;

    public void SetRank(int rank) => _row.SetRank(Rank = rank);

    public void SetRewards(GenericRewardsData? rewards)
    {
        if (rewards != null && rewards == Rewards)
            return;
        Rewards = rewards;
        // Coins stand in one column: those in a chest beside it, as on the podium.
        var (hasChest, isAlone) = (rewards?.Rewards is [GenericRewardChestData], rewards?.Rewards is [GenericRewardData]);
        _rewardsHolder.PictureSize = hasChest ? PlayerRow.ChestSize : isAlone ? LonePrizeSize : PlayerRow.PrizeSize;
        var coins = hasChest || isAlone ? RewardsUtil.GetCoinsAmount(rewards) : 0;
        _sum.Active = coins > 0;
        _coins.SetNonLocalizedText(coins.ToLocalizedIntFormatNumber("N0"));
        _rewardsHolder.SetRewards(rewards, new TooltipAnalyticData(_tooltip?.Invoke() ?? default, Rank));
        // A single reward of another kind stands in the same column, but ends in the row: "15m" is longer in other languages.
        _rewardsHolder.Left(isAlone
            ? MathF.Min(PlayerRow.ChestSize + 2 - (LonePrizeSize - CoinSize) / 2, PlayerRow.PrizeWidth - _rewardsHolder.RowWidth)
            : 0);
        _rewardsHolder.SceneObject.Active = rewards != null && (hasChest || coins == 0);
    }

    /// <summary>The row keeps its place.</summary>
    public void SetHidden(bool isHidden) => _contentRect.Active = !isHidden;

    private static bool HasPass(int frameIndex) => frameIndex is 1 or 2;
}

/*
 * Splits a prize between two RewardsHolderViews on one golden card and sizes the card to fit them.
 * The constructor puts both rows at the top margin and gives them the same width limit. SetRewards
 * then fills the rows, moves the lower one and sets the final height, so Height reflects the
 * rewards only after that call.
 */
using Modules.Gift.Scripts;
using Nelvora.Game.Presentation.Theme;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.Rewards.Runtime;

/// <summary>Shows a great prize on a golden card: large coins, and everything else in a row below them. Few things stand in one row.</summary>
public sealed class PrizeCard : Component
{
    private const float Around = 28, UpperHeight = 140, Gap = 24;
    private const int Few = 3;

    private readonly float _width;
    private readonly RewardsHolderView _upper = new() { PictureSize = UpperHeight, HasAmountsBeside = true, _hideInfoIcon = true },
        _rest = new() { PictureSize = 156, Gap = 0.42f, _hideInfoIcon = true };

    public PrizeCard(float width)
    {
        _width = width;
        Card(Gold, width, 200, _upper.Top(Around), _rest.Top(Around)).With(this);
        foreach (var row in (RewardsHolderView[])[_upper, _rest])
            row.SceneObject.Add(new FittingWidth(width - 2 * Around));
    }

    /// <summary>The card's height, which depends on the rewards.</summary>
    public float Height => Placing.RectOf(SceneObject).SizeDelta.Y;

    public void SetRewards(IEnumerable<IGenericRewardData> rewards)
    {
        var prize = rewards.ToList();
        // Up to three rewards go into the upper row together; from four on, only basic coin
        // rewards stay there. One coin reward among four gives one above and three below. A key
        // without rewards yields an empty sequence, so neither row needs a null check.
        var all = prize.ToLookup(reward =>
            prize.Count <= Few || reward is GenericRewardData { Type: GenericRewardData.Basic, SubType: (int)GiftType.Coin });
        _upper.SetRewards(new([.. all[true]]), default);
        _rest.SetRewards(new([.. all[false]]), default);
        var (hasUpper, hasRest) = (all[true].Any(), all[false].Any());
        _rest.Top(Around + (hasUpper ? UpperHeight + Gap : 0));
        // For its single row, RowsHeight is 156 * 1.17 = 182.52. Both rows together make 56 + 140
        // + 24 + 182.52 = 402.52, and the upper one alone makes 196.
        Placing.RectOf(SceneObject).SizeDelta = new(
            _width, 2 * Around + (hasUpper ? UpperHeight : 0) + (hasUpper && hasRest ? Gap : 0) + (hasRest ? _rest.RowsHeight : 0));
    }
}

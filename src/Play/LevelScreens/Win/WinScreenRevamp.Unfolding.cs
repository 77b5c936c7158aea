/*
 * Unfolds the win screen's panel and brings in its prizes, rows and flying coins one after the
 * other. Fold makes the parts transparent and shortens the panel, ShowPrizes lets it grow and pops
 * up the prizes, and ShowRows fades in the rows. All of them go by which parts are active, so that
 * must be settled before Fold. The methods await only the short pauses between parts, so the
 * movements overlap.
 */
using System.Numerics;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Motion;
using Nelvora.Engine.Scenes;
using Nelvora.Game.Presentation.Scenarios;
using Nelvora.Game.Presentation.Sounds;
using Nelvora.Game.Presentation.Theme;

namespace Nelvora.Game.LevelScreens.Win;

/// <summary>While the stars have their moment there is only the podium. Then the panel grows down, and brings one thing after the other.</summary>
public sealed partial class WinScreenRevamp
{
    private const float FoldedHeight = HeaderHeight + 26, UnfoldSeconds = 0.35f, BetweenParts = 0.08f, RowComesFrom = 90;

    private const int CoinsThrown = 5;
    private const float CoinSize = 96, CoinSeconds = 0.35f, BetweenCoins = 0.07f;

    /// <summary>
    /// The chest comes first, then the widgets in their own order, then the feature. The query is
    /// lazy, so each use reads Active afresh.
    /// </summary>
    private IEnumerable<SceneObject> ShownRows => _widgets.Select(static widget => widget.SceneObject).Prepend(_chestRow).Append(_featureRow).Where(static row => row.Active);

    private void Fold(IEnumerable<SceneObject> prizes)
    {
        // Hidden by transparency and not by Active, since an inactive row would drop out of
        // ShownRows and be neither measured nor faded in.
        foreach (var part in prizes.Concat(ShownRows))
            Placing.RectOf(part).MotionAlpha = 0;
        SetHeight(FoldedHeight);
    }

    private void SetHeight(float height) => Placing.RectOf(_panel).SizeDelta = new Vector2(Pieces.PopupWidth, height);

    private void FitToRows()
    {
        // Each shown row adds its own height and one gap, so three rows add three gaps.
        var height = RowsPlace + ShownRows.Sum(static row => Placing.RectOf(row).Size.Y + RowGap) + 26;
        _ = Move.Value(Placing.RectOf(_panel).SizeDelta.Y, height, UnfoldSeconds, SetHeight).Ease(Ease.OutBack, 1).For(_panel);
    }

    private async Task ShowPrizes()
    {
        FitToRows();
        foreach (var prize in _prizes.Where(static prize => prize.Active))
        {
            SoundManager.Instance?.PlaySoundFx(SoundFxType.CoinAppear, 0, isLooping: false);
            var motion = PartMotion.Of(prize);
            // Makes the prize opaque at once. Otherwise the zero from Fold would keep it unseen
            // while it grows.
            motion.Alpha(1, 0).Complete();
            _ = motion.Scale(1, UnfoldSeconds).From(Vector2.Zero).Ease(Ease.OutBack);
            await Wait.Seconds(BetweenParts);
        }
    }

    private async Task ShowRows()
    {
        // A fixed copy, so that a row switched on or off during the pauses does not change the
        // round.
        foreach (var row in ShownRows.ToArray())
        {
            var motion = PartMotion.Of(row);
            _ = motion.Alpha(1, UnfoldSeconds / 3).Ease(Ease.Linear);
            _ = motion.Offset(Vector2.Zero, UnfoldSeconds).From(new Vector2(0, RowComesFrom)).Ease(Ease.OutBack);
            await Wait.Seconds(BetweenParts);
        }
    }

    /// <summary>Out of the hole onto their card. Done when the first has landed, and the number may grow.</summary>
    private Task ThrowCoins(SceneObject card) => Enumerable.Range(0, CoinsThrown).Select(coin => ThrowCoin(card, coin)).ToArray()[0];

    private async Task ThrowCoin(SceneObject card, int order)
    {
        // Staggers the coins: the first leaves at once, the fifth after 4 × 0.07 = 0.28 seconds.
        // The screen may close in the meantime, hence the check that follows.
        await Wait.Seconds(order * BetweenCoins);
        if (_isClosed)
            return;
        var hole = _panel.MiddleOf(_podium) + new Vector2(0, -90);
        // Even coins fly with a height of 130 and odd ones with 190, so that neighbours take
        // different arcs.
        await _panel.Throw(Pieces.Picture("coin"), CoinSize, hole, _panel.MiddleOf(card), 130 + order % 2 * 60, CoinSeconds, lastScale: 0.6f);
        _ = PartMotion.Of(card).Scale(1, 0.16f).From(new Vector2(1.1f));
    }
}

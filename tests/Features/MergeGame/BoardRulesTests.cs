/*
 * Plays small merge boards written as text and compares the text, the alerts or the view
 * afterwards. A slash separates rows, a letter is an item, a dot an empty cell, and the marks !
 * and ? restrict a cell. TestBoard turns drags, taps, production and waiting into input for the
 * engine, and its controller gives access to the board's query, its events and its snapshot. Tests
 * with a canvas send real touches through the host, so there the screen size and the time between
 * frames matter too.
 */
using System.Numerics;
using Nelvora.Core.Signals;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Inputs;
using Quillfen.Nelvora.MergeGameEngine.Runtime;

namespace Nelvora.Features.MergeGame.Tests;

public sealed class BoardRulesTests
{
    /// <summary>
    /// The dragged item starts in column 0. Two a become a b in the target cell, which loses its !
    /// by that, while a and b change places. A cell with ? takes no part, and neither does a
    /// different item under a !. An empty cell with ! takes the item and keeps its mark. Two d
    /// don't merge, and column 7 lies outside the board, so the item returns.
    /// </summary>
    [Theory]
    [InlineData("a . a", 2, ". . b")]
    [InlineData("a . a!", 2, ". . b")]
    [InlineData("a . a?", 2, "a . a?")]
    [InlineData("a . b", 2, "b . a")]
    [InlineData("a . b!", 2, "a . b!")]
    [InlineData("a . .!", 2, ". . a!")]
    [InlineData("d . d", 2, "d . d")]
    [InlineData("a . .", 7, "a . .")]
    public void TheFirstItemIsDraggedTo(string board, int column, string after)
    {
        using var game = new TestBoard(board);
        game.Drag(new(0, 0), new(0, column));
        Assert.Equal(after, $"{game}");
    }

    [Fact]
    public void AMergeOpensItsFourNeighbours()
    {
        using var game = new TestBoard("c?! c? b?/a! a a/b? .?! c?");
        // The merge happens in the middle cell. Above and below it the ? disappears, so c? becomes
        // c and .?! becomes .!, while the corners keep theirs. The ! isn't removed by a
        // neighbour's merge, which is why the item on the left still can't be dragged.
        game.Drag(new(1, 2), new(1, 1));
        Assert.Equal("c?! c b?/a! b ./b? .! c?", $"{game}");
        Assert.True(game.Controller.Board.Query.GetItemEntityByPosition(new(1, 0))!.interactionConstraint.DisabledDragging);
        Assert.False(game.Controller.Board.Query.GetItemEntityByPosition(new(0, 1))!.interactionConstraint.DisabledDragging);
    }

    [Fact]
    public void TheProducerIsPaidOnlyForWhatItMakes()
    {
        using var game = new TestBoard("b b b/b . b");
        var alerts = new List<string>();
        game.Controller.MergeGameEngineActions.BoardFullAlert += _ => alerts.Add("full");
        game.Controller.MergeGameEngineActions.OutOfEnergyAlert += _ => alerts.Add("energy");
        // One product costs 2, so the first call leaves 1 and fills the only empty cell. The
        // second call meets both a full board and too little currency, and tells only of the
        // energy. With 2 the board is the obstacle, and nothing is taken.
        game.CurrencyAmount = 3;
        game.Produce();
        Assert.Equal(("b b b/b a b", 1), ($"{game}", game.CurrencyAmount));
        game.Produce();
        game.CurrencyAmount = 2;
        game.Produce();
        Assert.Equal(["energy", "full"], alerts);
        Assert.Equal(2, game.CurrencyAmount);
    }

    [Fact]
    public void ASpawnerFillsItsNeighbours_AndGoesWhenItIsEmpty()
    {
        using var game = new TestBoard("s . d/. d d/d d d");
        game.TapTwice(2, 2);
        // Only the two empty cells beside the spawner can be filled. It still holds a third thing,
        // so it has to stay.
        Assert.Equal(2, game.Controller.Board.Query.GetAllItemsEntities(static item => item.itemId.Id is "a" or "b").Count);
        // A drag that ends without a target cell changes nothing about the spawner.
        game.Drag(new(0, 1), null);
        Assert.Equal("s", game.Controller.Board.Query.GetItemEntityByPosition(new(0, 0))!.itemId.Id);
        SignalBus.Get<MergeGameEngineSignals.Delete>().Invoke(TestBoard.Id, new(0, 1));
        SignalBus.Get<MergeGameEngineSignals.Delete>().Invoke(TestBoard.Id, new(1, 0));
        game.TapTwice(2, 2);
        Assert.Null(game.Controller.Board.Query.GetItemEntityByPosition(new(0, 0)));
        // Counts the entities of the context instead of asking for cells. Two a and one b are the
        // spawner's whole contents, including the two that were deleted from the board to make
        // room.
        Assert.Equal((2, 1), (Left("a"), Left("b")));

        int Left(string id) => game.Controller.Board.Context.Entities.Count(entity => entity.isItem && entity.hasItemId && entity.itemId.Id == id);
    }

    [Fact]
    public void AnEmptySpawnerIsSeenUntilTheLastThingHasLeftIt()
    {
        using var game = new TestBoard("s . d/. . d/d d d");
        var view = game.Show();
        game.TapTwice(2, 2);
        Assert.Equal(
            (true, 3),
            (Sees("gardenBarrow"), game.Controller.Board.Query.GetAllItemsEntities(static item => item.itemId.Id is "a" or "b").Count));
        // All three things exist at once, but they leave the spawner one after another in the
        // view. It is still to be seen after 0.4 seconds and gone after 1.1.
        game.Wait(0.4f);
        Assert.True(Sees("gardenBarrow"));
        game.Wait(0.7f);
        Assert.False(Sees("gardenBarrow"));

        bool Sees(string name) => view.GetAllInChildren<Image>().Any(picture => picture.SceneObject.Parent?.Name == name);
    }

    [Fact]
    public void AThingWithoutAPictureHidesNoOther()
    {
        using var game = new TestBoard("n a", catalogue: "na");
        // The n has no picture of its own and appears as a gift beside the apple. An item may
        // consist of several images, so equal names are counted once.
        Assert.Equal(
            ["apple", "gift"],
            game.Show()
                .GetAllInChildren<Image>()
                .Select(static picture => picture.SceneObject.Parent?.Name)
                .Where(static name => name is "apple" or "gift")
                .Distinct()
                .Order());
    }

    [Fact]
    public void RewardItemsAreCollectedByTwoTaps_AndRememberedUntilPaid()
    {
        using var game = new TestBoard("r r! a");
        game.TapTwice(0, 0);
        game.TapTwice(0, 1);
        game.TapTwice(0, 2);
        // The free r is collected by two taps. The one under ! stays, and so does a, which isn't a
        // reward.
        Assert.Equal(". r! a", $"{game}");
        // The second board gets the first one's snapshot, and must still know the collected r that
        // hasn't been paid.
        using var later = new TestBoard("d d d", game.Controller.GetSnapshotAsString());
        Assert.Equal("r", Assert.Single(later.Controller.Board.Query.GetCollectedResourcesEntities()).itemId.Id);
    }

    /// <summary>In slow frames, two quick taps are seen later than they happened.</summary>
    [Theory]
    [InlineData(0.1f, ".")]
    [InlineData(0.4f, "r")]
    public void TwoQuickTapsCollect_HoweverSlowTheFrames(float between, string left)
    {
        using var game = new TestBoard("r");
        Canvas.Create("board").SceneObject.Add(game.Show());
        GameHost.Current.Part<Pointer>();
        // The board has a single cell in the centre of the screen, so the middle hits its item.
        var (touch, middle) = (GameHost.Current.Part<TouchInput>(), GameHost.Current.Part<CanvasRenderer>().ScreenSize / 2);
        game.Wait(0.1f);
        for (var tap = 0; tap < 2; tap++)
        {
            touch.Press(middle);
            // Each tap is held for 0.2 seconds. The two presses are therefore 0.3 seconds apart in
            // the first case, which counts as a double tap, and 0.6 in the second, which doesn't.
            game.Wait(0.2f);
            touch.Release(middle);
            game.Wait(between);
        }
        Assert.Equal(left, $"{game}");
    }

    [Fact]
    public void APairIsShownAsAHint()
    {
        using var game = new TestBoard("a b c/a? b! d");
        var shown = new List<string>();
        game.Controller.MergeGameEngineActions.HintActivated += hint => shown.Add($"{hint.Entity1.itemId.Id}{hint.Entity2.itemId.Id}");
        game.Controller.MergeGameEngineActions.HintDeactivated += hint => shown.Add($"{hint.Entities.Count}");
        // A hint needs between 1.4 and 1.7 seconds without a tap. The first tap comes too early
        // and ends a hint without entities, told as 0, and starts the time anew. Only after
        // another 1.4 + 0.3 seconds are the two b shown, and the next tap ends them. The a under ?
        // doesn't count as a partner.
        game.Wait(1.4f);
        game.Tap(0, 0);
        game.Wait(1.4f);
        Assert.Equal(["0"], shown);
        game.Wait(0.3f);
        game.Tap(0, 0);
        Assert.Equal(["0", "bb", "2"], shown);
    }

    /// <summary>The first one of a pair that sways as a hint.</summary>
    [Fact]
    public void APickedUpItemStaysUnderTheFinger()
    {
        using var game = new TestBoard("a d c/d d d/d d a");
        Canvas.Create("board").SceneObject.Add(game.Show());
        var (touch, screen) = (GameHost.Current.Part<TouchInput>(), GameHost.Current.Part<CanvasRenderer>());
        GameHost.Current.Part<Pointer>();
        // Long enough for the hint to begin, so the apple is already swaying when it is picked up.
        game.Wait(1.8f);
        var item = Placing.RectOf(
            GameHost.Current.World.FindAll<Image>().First(static picture => picture.SceneObject.Parent?.Name == "apple").SceneObject.Parent!);
        // Positions on the canvas are in units and start at its centre, while touches are in
        // pixels. This factor converts one into the other.
        var (start, pixels) = (item.AnchoredPosition, screen.ScreenSize.Y / screen.ScreenUnits.Y);
        touch.Press(screen.ScreenSize / 2 + start * pixels);
        game.Wait(0.1f);
        touch.MoveTo(screen.ScreenSize / 2 + (start - new Vector2(0, 300)) * pixels);
        game.Wait(0.1f);
        // The finger moved 300 units down. The item may lag a little behind it, but the swaying
        // must not pull it back to its cell.
        Assert.InRange(item.MotionOffset.Y, -300, -250);
    }

    [Fact]
    public void ACellIsSelectedUntilAnotherOne_OrItsItemIsGone()
    {
        using var game = new TestBoard("a . b/a! .! .");
        var told = new List<string>();
        game.Controller.MergeGameEngineActions.EntitiesSelected += cell => told.Add($"+{cell.position.Position.Row}{cell.position.Position.Column}");
        game.Controller.MergeGameEngineActions.EntitiesDeselected += cell => told.Add(
            $"-{cell.position.Position.Row}{cell.position.Position.Column}");
        // The second tap meets a plain empty cell and leaves the selection alone. The empty cell
        // with ! can be selected, and the new selection is told before the old one ends. Deleting
        // the selected item ends its selection too.
        game.Tap(0, 0);
        game.Tap(0, 1);
        game.Tap(1, 1);
        game.Tap(0, 0);
        SignalBus.Get<MergeGameEngineSignals.Delete>().Invoke(TestBoard.Id, new(0, 0));
        Assert.Equal(["+00", "+11", "-00", "+00", "-11", "-00"], told);
    }

    [Fact]
    public void AListenerThatFailsKeepsNothingFromGoingOn()
    {
        using var game = new TestBoard("a a b b");
        var ends = 0;
        game.Controller.MergeGameEngineActions.EntitiesMerged += static _ => throw new InvalidOperationException("a view is gone");
        game.Controller.MergeGameEngineActions.SimulationEnded += () => ends++;
        game.Drag(new(0, 1), new(0, 0));
        game.Drag(new(0, 3), new(0, 2));
        // Both merges took place although the listener threw each time, and the end of the
        // simulation was told twice for each drag.
        Assert.Equal(("b . c .", 4), ($"{game}", ends));
    }

    /// <summary>
    /// The search starts at row 0, column 0 of a board with 3 rows and 4 columns, and places
    /// outside it are left out. Orthogonal gives the 2 direct neighbours, Adjacent adds the
    /// diagonal one, and Radial gives the other 11 cells, nearer rings first.
    /// </summary>
    [Theory]
    [InlineData(PositionProviderStrategyType.Orthogonal, "10 01")]
    [InlineData(PositionProviderStrategyType.Adjacent, "10 01 11")]
    [InlineData(PositionProviderStrategyType.Radial, "10 01 11 20 02 21 12 22 03 13 23")]
    public void CellsComeRingByRing(PositionProviderStrategyType strategy, string expected) => Assert.Equal(
        expected, string.Join(' ', new PositionProvider(3, 4).GetPositions(new(), strategy).Select(static place => $"{place.Row}{place.Column}")));
}

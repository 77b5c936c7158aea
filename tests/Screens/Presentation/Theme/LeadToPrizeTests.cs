/*
 * Follows a list of twenty rows while its prizes are claimed one by one, and notes the row it
 * rests at after each call of LeadToPrize.
 */
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Scenes;
using Nelvora.Game.Gallery;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Tests.Presentation.Theme;

public class LeadToPrizeTests
{
    private const float RowHeight = 200;

    /// <summary>Four rows are fully visible.</summary>
    [Fact]
    public void AListLeadsToTheOldestPrize_ButRestsWhileOneIsInSight()
    {
        using var screen = new ScreenHost();
        var list = List<int>(900, 4.5f * RowHeight, RowHeight, static () => new Row());
        screen.Game.World.Add(Screen(list));
        list.SetItems([.. Enumerable.Range(0, 20)]);
        list.BeginAt(11);
        List<int> prizes = [3, 6, 7, 12];
        // With 12 in sight the list stays at 11. Once 12 is claimed it goes to 3, the lowest left.
        // From there 6 is still in sight, so it rests at 3, and only when 6 is gone does it move
        // to 7.
        Assert.Equal([11, 3, 3, 7], new List<int> { 12, 3, 6, 7 }.ConvertAll(claimed =>
        {
            list.LeadToPrize(prizes.Contains);
            screen.Game.Run(1);
            prizes.Remove(claimed);
            return list.Nearest;
        }));
    }

    private sealed class Row : Component, IRow<int>
    {
        public Row() => Group(900, RowHeight).With(this);

        public void SetData(int item) { }
    }
}

/*
 * Draws a row of numbered discs joined by a line, and marks how far the player has come. The
 * constructor lays out the pale row, and Reach puts coloured discs and a coloured line over it,
 * using the same places so that they cover each other. Reach adds new objects at every call and
 * removes none.
 */
using Nelvora.Game.Presentation.Theme;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.LevelScreens.PreLevel;

/// <summary>A few numbered steps in a line.</summary>
internal sealed class StepDiscs : Component
{
    public const float Size = 62;
    private const float Present = 78, Line = 14;

    private readonly int _count;
    /// <summary>
    /// Distance between the centres of two discs. With 5 steps and a width of 462 it is (462 - 62)
    /// / 4 = 100.
    /// </summary>
    private readonly float _pitch;

    public StepDiscs(int count, float width)
    {
        (_count, _pitch) = (count, (width - Size) / Math.Max(count - 1, 1));
        Group(width, Size, Way(Lilac, count)).With(this);
        for (var step = 1; step <= count; step++)
            SceneObject.Add(StepDisc(step, Size, isReached: false).At(PlaceOf(step), 0));
    }

    /// <returns>The discs that now lie on the pale ones. The present one is the largest.</returns>
    public List<SceneObject> Reach(int reached)
    {
        // A line to the first step would have no length.
        if (reached > 1)
        {
            SceneObject.Add(Way(Orange, reached));
            // Moved down to lie just over the pale line but under the pale discs.
            SceneObject.Child(SceneObject.ChildCount - 1).SiblingIndex = 1;
        }
        List<SceneObject> discs = [.. Enumerable.Range(1, Math.Min(reached, _count)).Select(step =>
            StepDisc(step, step == reached ? Present : Size, isReached: true).At(PlaceOf(step), 0))];
        foreach (var disc in discs)
            SceneObject.Add(disc);
        return discs;
    }

    /// <summary>
    /// Centres the row on zero: with 5 steps and a pitch of 100, step 1 lies at -200, step 3 at 0
    /// and step 5 at 200.
    /// </summary>
    private float PlaceOf(int step) => (step - (_count + 1) / 2f) * _pitch;

    private SceneObject Way(Look look, int to)
    {
        // Spans from the first centre to that of the given step. With the same numbers, a line to
        // step 3 is 200 long and centred at -100.
        var way = Group((to - 1) * _pitch, Line).At((PlaceOf(1) + PlaceOf(to)) / 2, 0);
        way.Add(new Image { Tint = look.Bottom });
        return way;
    }
}

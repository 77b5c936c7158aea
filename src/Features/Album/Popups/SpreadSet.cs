/*
 * Lays out all cards of a set as a centred grid of three columns and flies them in from the
 * middle. Fill sizes the cards, builds them turned off and keeps them in order; Open, called after
 * it, starts a flight for each. FlyOut also serves CardFan and CardWreath, which pass a source of
 * their own, so a change to it shows there too.
 */
using Modules.CardsLiveOp.Runtime.Data.ViewData;
using Nelvora.Engine.Motion;
using Nelvora.Game.Presentation.Scenarios;
using Nelvora.Game.Presentation.Sounds;
using Nelvora.Game.Presentation.Theme;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Modules.CardsLiveOp.Runtime.View;

/// <summary>The cards of a completed set. They fly out from behind it and form rows of three, so that all are visible.</summary>
internal sealed class SpreadSet : Component
{
    private const int Columns = 3;
    private const float Height = 1100, Largest = 400, Gap = 20, FlightSeconds = 0.45f, BetweenCards = 0.08f;

    private readonly List<SceneObject> _cards = [];

    public SpreadSet() => Group(0, 0).With(this);

    public void Fill(SetViewData set)
    {
        var rows = (set.CardsData.Count + Columns - 1) / Columns;
        // The rows share 1100 with gaps of 20 between them: three rows give 1120 / 3 - 20, about
        // 353. Two would give 540 and are held at 400.
        var height = MathF.Min((Height + Gap) / Math.Max(rows, 1) - Gap, Largest);
        foreach (var (i, data) in set.CardsInOrder.Index())
        {
            var (row, column) = Math.DivRem(i, Columns);
            var face = new CardView().Resize(height);
            face.Initialize(data, set.SetColor, showDuplicatesBadge: false, showMissingCardFrame: false, isClickable: false).Forget();
            var floating = Group(0, 0, face.At(0, 0)).At(0, 0);
            floating.Add(new Floating(height: 6, seconds: 3.2f, phase: i * 0.37f % 1));
            // The last row may be shorter, and is centred.
            var (aside, up) = (column - (Math.Min(Columns, set.CardsData.Count - row * Columns) - 1) / 2f, (rows - 1) / 2f - row);
            // Both factors count steps from the centre: of 8 cards, the two in the last row stand
            // at -0.5 and 0.5, one step below the middle.
            var card = Group(0, 0, floating).At(aside * (height * CardWidth / CardHeight + Gap), up * (height + Gap)).Off();
            _cards.Add(card);
            SceneObject.Add(card);
        }
    }

    /// <summary>Flies to its own place.</summary>
    public static void FlyOut(SceneObject card, Vector2 source)
    {
        // The motion is an offset from the resting place, so it starts at the source minus that
        // place, which At must have set before.
        _ = PartMotion.Of(card).Offset(Vector2.Zero, FlightSeconds).From(source - Placing.RectOf(card).AnchoredPosition).Ease(Ease.OutBack);
        _ = PartMotion.Of(card).Scale(1, FlightSeconds).From(new Vector2(0.4f)).Ease(Ease.OutQuad);
    }

    public async Task Open()
    {
        foreach (var card in _cards)
        {
            AlbumSounds.Play(SoundFxType.TileClick);
            FlyOut(card, Vector2.Zero);
            await Wait.Seconds(BetweenCards);
        }
    }
}

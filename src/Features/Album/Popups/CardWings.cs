/*
 * Arranges a set's cards in two mirrored columns and sends them there from the centre. Fill builds
 * them turned off, left and right by turns from the top down, and Open starts their flights in the
 * same order, so Fill comes first. FlyOut starts two motions on a card and returns without waiting
 * for them.
 */
using System.Numerics;
using Modules.CardsLiveOp.Runtime.Data.ViewData;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Motion;
using Nelvora.Engine.Scenes;
using Nelvora.Game.Presentation.Scenarios;
using Nelvora.Game.Presentation.Sounds;
using Nelvora.Game.Presentation.Theme;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Modules.CardsLiveOp.Runtime.View;

/// <summary>The cards of a full set: they fly out from behind it, to the left and to the right in turn.</summary>
internal sealed class CardWings : Component
{
    private const float CardSize = 380, Aside = 360, Bulge = 26, Span = 610, Lean = 13, FlightSeconds = 0.45f, BetweenCards = 0.08f;

    private readonly List<SceneObject> _cards = [];

    public CardWings() => Group(0, 0).With(this);

    /// <summary>The set itself hides the middle; what has no counterpart stays behind it.</summary>
    public void Fill(SetViewData set)
    {
        // Whole pairs only: of 9 cards, 8 are placed and the last gets no object.
        var rows = set.CardsData.Count / 2;
        foreach (var (i, data) in set.CardsInOrder.Take(rows * 2).Index())
        {
            // Height runs from 1 at the top to -1 at the bottom; four rows give 1, 1/3, -1/3 and
            // -1. A single row is set to 0, as the division would be 0 by 0.
            var (side, height) = (i % 2 == 0 ? -1 : 1, rows < 2 ? 0 : 1 - 2f * (i / 2) / (rows - 1));
            var face = new CardView().Resize(CardSize);
            face.Initialize(data, set.SetColor, showDuplicatesBadge: false, showMissingCardFrame: false, isClickable: false).Forget();
            var floating = Group(0, 0, face.At(0, 0)).At(0, 0);
            floating.Add(new Floating(height: 8, seconds: 3.2f, phase: i * 0.37f % 1));
            // The middle rows stand further out: x is 360 at height 1 and about 383 at 1/3. FlyOut
            // moves this outer group, while Floating sits on the inner one.
            var card = Group(0, 0, floating).At(side * (Aside + Bulge * (1 - height * height)), height * Span / 2).Turn(-side * height * Lean).Off();
            _cards.Add(card);
            SceneObject.Add(card);
        }
    }

    /// <summary>To its own place.</summary>
    public static void FlyOut(SceneObject card, Vector2 source)
    {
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

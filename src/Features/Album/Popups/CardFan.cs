/*
 * Lays out up to seven album cards as an arc and lets them fly to it one after another. The
 * constructor makes the group that holds them, Fill builds the cards turned off and stores them in
 * _cards, and Open sends each from the source to its place in that order. Fill has to run before
 * Open, which otherwise has nothing to move.
 */
using Modules.CardsLiveOp.Runtime.Data;
using Nelvora.Game.Presentation.Sounds;
using Nelvora.Game.Presentation.Theme;
using Quillfen.Nelvora.AssetManagement.RemoteSprites;
using UI;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Modules.CardsLiveOp.Runtime.View;

/// <summary>Cards of a completed album, which fly out of it and form a fan behind its prize.</summary>
internal sealed class CardFan : Component
{
    private const int Most = 7;
    private const float Width = 236, Height = 255, Edge = 22, Rim = 8, Radius = 860, Up = 480, BetweenCards = 0.06f, Turn = 8.4f;

    private readonly List<SceneObject> _cards = [];
    private readonly Vector2 _source;

    /// <param name="source">The place of the album.</param>
    public CardFan(Vector2 source)
    {
        _source = source;
        Group(0, 0).With(this).Add(new Floating(height: 0, seconds: 5, swing: 2));
    }

    /// <summary>
    /// Skips the rarest card of each set and takes the next two, so seven cards need at least four
    /// sets. Pictures are checked after that choice: a card without one is dropped, not replaced.
    /// </summary>
    public void Fill(List<SetData> sets)
    {
        // The very best are seen on the album's last pages.
        CardData[] good =
        [
            .. sets.SelectMany(static set => (set.Cards ?? []).OrderByDescending(static card => card.Rarity).Skip(1).Take(2))
                .Where(static card => card.Asset?.Sprite is { Length: > 0 })
                .Take(Most),
        ];
        foreach (var (i, data) in good.Index())
        {
            // Angles are centred on zero: seven cards go from -25.2 to 25.2 degrees. The first
            // then stands near (-366, 398), the middle one at (0, 480).
            var turn = (i - (good.Length - 1) / 2f) * Turn;
            var (sine, cosine) = MathF.SinCos(turn * MathF.PI / 180);
            var art = Group(Width - 2 * Edge, (Width - 2 * Edge) * 121 / 111);
            art.Add(new Image { KeepsAspect = true });
            art.Add(new AsyncImage()).Load(RemoteSpriteAsset.Of(data.Asset!.Sprite!, RemoteSpriteConfigCards.Id));
            var floating = Group(0, 0, Card(
                RarityLook(5), Width, Height, art.At(0, 0),
                Frame(Gold, Width - 2 * (Edge - Rim), Placing.RectOf(art).SizeDelta.Y + 2 * Rim).At(0, 0)).At(0, 0)).At(0, 0);
            floating.Add(new Floating(height: 8, seconds: 3.2f, phase: i * 0.37f % 1));
            var card = Group(0, 0, floating).At(Radius * sine, Up - Radius * (1 - cosine)).Turn(-turn).Off();
            _cards.Add(card);
            SceneObject.Add(card);
        }
    }

    public async Task Open()
    {
        foreach (var card in _cards)
        {
            AlbumSounds.Play(SoundFxType.TileClick);
            SpreadSet.FlyOut(card, _source);
            await Wait.Seconds(BetweenCards);
        }
    }
}

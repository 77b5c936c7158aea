/*
 * Hangs up to eleven album cards on an oval with a gap at the bottom and lets them fly there from
 * the source. Fill picks the cards, works out their places and keeps them turned off; Open then
 * starts one flight after another through SpreadSet.FlyOut, from the lower left over the top to
 * the lower right. Without Fill, Open ends at once.
 */
using System.Numerics;
using Modules.CardsLiveOp.Runtime.Data;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;
using Nelvora.Game.Presentation.Sounds;
using Nelvora.Game.Presentation.Theme;
using Quillfen.Nelvora.AssetManagement.RemoteSprites;
using UI;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Modules.CardsLiveOp.Runtime.View;

/// <summary>Cards of a full album: they fly out of it, and hang around its prize.</summary>
internal sealed class CardWreath : Component
{
    private const int Most = 11;
    private const float Width = 182, Height = 197, Edge = 14, Across = 450, Up = 440, Opening = 104, BetweenCards = 0.045f;

    private readonly List<SceneObject> _cards = [];
    private readonly Vector2 _source;

    /// <param name="source">There the album lies.</param>
    public CardWreath(Vector2 source)
    {
        _source = source;
        Group(0, 0).With(this);
    }

    /// <summary>Below it stays open, for whatever comes out of the album.</summary>
    public void Fill(List<SetData> sets)
    {
        // The very best are seen on the album's last pages.
        CardData[] good = [.. sets.SelectMany(static set => (set.Cards ?? []).OrderByDescending(static card => card.Rarity).Skip(1).Take(2)).Where(static card => card.Asset?.Sprite is { Length: > 0 }).Take(Most)];
        foreach (var (i, data) in good.Index())
        {
            // The angle is counted from the bottom, with 52 degrees left free on each side. The
            // half step keeps both ends alike: of eleven cards the first is at 63.6 degrees, near
            // (-403, -195), and the sixth at 180, right at the top.
            var angle = (Opening / 2 + (360 - Opening) * (i + 0.5f) / good.Length) * MathF.PI / 180;
            var art = Group(Width - 2 * Edge, (Width - 2 * Edge) * 121 / 111);
            art.Add(new Image { KeepsAspect = true });
            art.Add(new AsyncImage()).Load(RemoteSpriteAsset.Of(data.Asset!.Sprite!, RemoteSpriteConfigCards.Id));
            var floating = Group(0, 0, Card(RarityLook(5), Width, Height, art.At(0, 0)).At(0, 0)).At(0, 0);
            floating.Add(new Floating(height: 8, seconds: 3.2f, phase: i * 0.37f % 1));
            var card = Group(0, 0, floating).At(-Across * MathF.Sin(angle), -Up * MathF.Cos(angle)).Turn(MathF.Sin(angle) * 9).Off();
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
            // Much shorter than a flight, so several cards are in the air together, and Open ends
            // before the last has landed.
            await Wait.Seconds(BetweenCards);
        }
    }
}

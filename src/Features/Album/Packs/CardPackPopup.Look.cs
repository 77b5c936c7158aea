/*
 * Builds the popup's scene, composes the scenarios that move it, and lays out the pack, its cards
 * and the rows of their sets. The cards must be laid before the popup is shown, because Lay fills
 * _cards and _sets, which the later steps read. The show scenario ends in WaitForTap; Open then
 * runs the opening, which deals the cards, turns them, brings in the rows and sends the stars. The
 * hide scenario sends the cards to the album and then tells it. The order of _cards matters
 * throughout, as the last one is treated as the best.
 */
using Modules.CardsLiveOp.Runtime.Data;
using Modules.CardsLiveOp.Runtime.Data.ViewData;
using Nelvora.Engine;
using Nelvora.Engine.Motion;
using Nelvora.Engine.Particles;
using Nelvora.Engine.Views;
using Nelvora.Game.Presentation.Scenarios;
using Nelvora.Game.Presentation.Sounds;
using Nelvora.Game.Presentation.Theme;
using Nelvora.Game.Screens.Samples;
using Quillfen.Nelvora.Localization;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Modules.CardsLiveOp.Runtime.View;

public sealed partial class CardPackPopup
{
    /// <summary>
    /// ShortPause is a factor, not a time: when packs follow each other closely, Shorten turns the
    /// 0.8 seconds of ToLook into 0.2.
    /// </summary>
    private const float BetweenCards = 0.12f, FlightSeconds = 0.5f, TurnSeconds = 0.35f,
        BetweenDoubles = 0.07f, BeforeANewOne = 0.35f, ToLook = 0.8f, BetweenFlights = 0.3f, ShortPause = 0.25f;
    private const float LiftSeconds = 0.4f, HeldBreath = 0.35f, HomeSeconds = 0.36f, BetweenCardsHome = 0.07f, SmallestAtHome = 0.08f;
    /// <summary>
    /// The pack rests at PackHeight and starts Lifted above it, so its centre is first at -560 +
    /// 590 = 30, near the middle of the screen, at one and a half times its size.
    /// </summary>
    private const float PackHeight = -560, Lifted = 590, LiftedScale = 1.5f, RoomForSets = 560, SetGap = 10, LargeSet = 210, StarSize = 120;

    /// <summary>Cards and the sets below them lie between the title and the button.</summary>
    private const float Highest = 870, Lowest = -890;

    /// <summary>The height of the best card while it is shown alone.</summary>
    private const float AloneHeight = 1180;

    /// <summary>
    /// Ordered by the number of places, 3, 4 and 5, because Lay takes the first spread that has
    /// enough of them. Height must fit the places and sizes: in the first spread, the best reaches
    /// up to 360 + 450 = 810 and the others down to -480 - 330 = -810, which makes 1620 without the
    /// tilt.
    /// </summary>
    private static readonly Spread[] Spreads =
    [
        new(Height: 1620, Best: 900, Other: 660, (0, 360, 0), (-250, -480, 3), (250, -480, -3)),
        new(Height: 1480, Best: 920, Other: 450, (0, 280, 0), (-350, -480, 4), (350, -480, -4), (0, -490, 0)),
        new(Height: 1690, Best: 740, Other: 460, (0, 0, 0), (-350, 590, 4), (350, 590, -4), (-350, -590, -4), (350, -590, 4)),
    ];

    /// <summary>The tab of the album in the lobby's bar.</summary>
    private static readonly Vector2 Album = new(-225, -1090);

    private readonly List<PackCard> _cards = [];
    private readonly Dictionary<SetViewData, GrowingSetView> _sets = [];
    private readonly SceneObject _lift, _table, _stage, _rows, _flights, _closed, _open, _worth;
    private readonly LocalizedText _title = Ribbon("Card pack", 760, Pink, 160);
    private readonly Image _aura;
    /// <summary>
    /// The order counts, for Celebrate plays the first 2 * Feast - 1 of them: one for three stars,
    /// three for four, and all four for five, where 5 is cut to the length. It needs a Feast of at
    /// least 1, which TurnCards checks before it runs the best card's scenario.
    /// </summary>
    private readonly ParticleSystem[] _burst = [Firework(Color.Hex("FFD84A")), Cannon(50), Cannon(130), Cannon(90)];
    private readonly ScenarioBase _openScenario, _bestScenario, _waitScenario, _raysScenario;

    [Template("CardPackPopup")]
    public CardPackPopup()
    {
        _aura = Glow(1500);
        _aura.Additive = true;
        SceneObject sky, pack, strip, light, words, button, confetti, title, dusk, rays, splendour, burst;
        var anywhere = Pressable(Glass(), "Tap to open", OnTapped);
        anywhere.GivesWay = false;
        Screen(
            sky = Group(0, 0, TreasureSky()).Fill(),
            title = _title.Top(110),
            confetti = Confetti().Off(),
            light = Glow(1300).At(0, -300).SceneObject.Off(),
            _lift = Group(0, 0, splendour = Group(0, 0, Rays(640).At(0, 0), Glow(900).At(0, 0), Twinkles(720, 700)).At(0, 0), pack = Group(520, 600,
                _open = Part("albumPack", 520, 600).Off(),
                strip = Part("albumPackStrip", 470, 140).At(0, 210).Off(),
                _closed = Part("albumPackClosed", 520, 600),
                _worth = Row(-6).At(0, -172)).At(0, 0)).At(0, PackHeight),
            Group(0, 0,
                _table = Group(0, 0).At(0, 0),
                dusk = Shade().SceneObject.Off(),
                Group(0, 0, _aura.At(0, 0).Off(), rays = Rays(1100).At(0, 0).Off(), burst = Group(0, 0).At(0, 0)).At(0, 0),
                _stage = Group(0, 0).At(0, 0)).Fill(),
            _rows = Column(SetGap).At(0, 0).Off(),
            _flights = Group(0, 0).At(0, 0),
            words = TapHint("Tap to open").Off(),
            anywhere,
            button = Button("Collect", Close).Bottom(120).SceneObject.Off())
            .With(this);
        Array.ForEach(_burst, part => burst.Add(part));
        Placing.RectOf(_lift).MotionOffset = new(0, Lifted);
        Placing.RectOf(_lift).MotionScale = new(LiftedScale);
        _showScenario =
        [
            Hide(splendour), Meanwhile(Emerge(sky, seconds: 0.3f)), Meanwhile(ComeFrom(title, y: 500)),
            ComeFrom(pack, y: 1900, seconds: 0.4f), Show(splendour), Meanwhile(Pop(splendour)), Call(WaitForTap),
        ];
        _waitScenario = Loop(
            Show(words), AlbumSounds.Of(SoundFxType.BoxWiggleChains), Turn(pack, -5, 0.07f),
            Turn(pack, 10, 0.12f), Turn(pack, -10, 0.12f), Turn(pack, 5, 0.07f), Pause(0.9f));
        _raysScenario = Loop(Turn(rays, 360, 24));
        // The rows come in before FillSets, because FlyInto measures where a set lies when its
        // star starts. The tap area goes and the button comes last, after Haste.End, so the player
        // collects only when the sets have counted their cards.
        _openScenario =
        [
            Hide(words), Show(light), Meanwhile(Pop(light)), Meanwhile(Fade(splendour, 0, 0.4f)), Meanwhile(Pulse(pack, 0.86f)),
            Call(MakeRoom), Hide(_closed, _worth), Show(_open, strip), AlbumSounds.Of(SoundFxType.GiftSound),
            Meanwhile(Turn(strip, -140, 0.6f)), Meanwhile(Shift(strip, 620, 380, 0.6f)), Meanwhile(Fade(strip, 0, 0.6f)),
            Meanwhile(Pulse(light, 1.4f)), Pulse(pack, 1.1f), Call(FlyOut),
            Hide(light), Meanwhile(Shift(pack, y: -900, seconds: 0.3f)), Meanwhile(Fade(pack, 0, 0.3f)), Call(TurnCards),
            ComeFrom(_rows, y: -900), Call(FillSets), Call(Haste.End), Hide(anywhere), Show(button), Pop(button),
        ];
        // Runs only for a Feast above 0. The card trembles face down, and rays, sound and burst
        // begin before Reveal turns it. The last steps undo the first: the card goes back to its
        // place while the dusk fades over the same LiftSeconds.
        _bestScenario =
        [
            Meanwhile(Fade(dusk, 0.8f, LiftSeconds, from: 0)), Call(() => Lift(Best, AloneHeight)), Call(Tremble), Call(() => Beat(HeldBreath)),
            Show(rays), Call(() => confetti.Active = Feast > 1), Call(() => _raysScenario!.ExecuteSafe()),
            Meanwhile(Pop(rays)), AlbumSounds.Of(SoundFxType.LuckyTile),
            Call(Celebrate), Call(() => Best.Reveal(TurnSeconds * 1.4f)), Call(() => Beat(ToLook)),
            Meanwhile(Fade(rays, 0, LiftSeconds)), Meanwhile(Fade(_aura.SceneObject, 0, LiftSeconds)), Meanwhile(Fade(dusk, 0, LiftSeconds)),
            Call(() => Lift(Best, height: null)), Hide(dusk, _aura, rays),
        ];
        // NotifyAlbum comes after FlyHome, so the signal that the cards have flown goes out once
        // the last card has arrived.
        _hideScenario =
        [
            Hide(button, confetti), Meanwhile(Sink(sky)), Meanwhile(Shift(title, y: 500, seconds: 0.25f)),
            Meanwhile(Shift(_rows, y: -900, seconds: 0.25f)),
            Call(FlyHome), Call(NotifyAlbum),
        ];
    }

    /// <summary>The closed pack fills the screen; it gets smaller to make room for its cards.</summary>
    private async Task MakeRoom()
    {
        // Not awaited, so that it runs alongside the offset; both take 0.25 seconds, and waiting
        // for one is enough.
        _ = PartMotion.Of(_lift).Scale(1, 0.25f).Ease(Ease.InOutQuad);
        await PartMotion.Of(_lift).Offset(Vector2.Zero, 0.25f).Ease(Ease.InOutQuad);
    }

    /// <summary>
    /// Needs at least one card from Lay, which puts the best at the end.
    /// </summary>
    private PackCard Best => _cards[^1];

    /// <summary>Deals one after the other, from the whole album.</summary>
    [Sample("albumPackOpening")]
    public static SceneObject Sample()
    {
        var (table, album) = (Screen(DaySky()), SampleAlbum.Make());
        return table.With(new WhenShown(Deal));

        void Deal()
        {
            var popup = new CardPackPopup();
            table.Add(popup.SceneObject);
            popup.OnClosed += () =>
            {
                popup.SceneObject.Destroy();
                Deal();
            };
            var (pack, cards) = SampleAlbum.Draw(album);
            popup.ShowPack(pack);
            popup.ShowCards(cards, album.SetsInOrder);
            popup.ShowAsync().Forget();
        }
    }

    private static SceneObject Part(string picture, float width, float height)
    {
        var part = Group(width, height);
        part.Add(new Image { Sprite = Picture(picture) });
        return part.At(0, 0);
    }

    /// <summary>One sees from afar how good it is.</summary>
    private void ShowPack(PackConfigData pack)
    {
        // Here Tooltip counts the pack's stars, as the loop below shows. A value of 2 gives
        // albumPackClosedBlue, albumPackBlue and two stars; 3 keeps the plain pictures, and any
        // other value, even 0, is gold.
        var foil = pack.Tooltip switch { 1 or 2 => "Blue", 3 => "", _ => "Gold" };
        _closed.Get<Image>()!.Sprite = Picture("albumPackClosed" + foil);
        _open.Get<Image>()!.Sprite = Picture("albumPack" + foil);
        for (var i = 0; i < pack.Tooltip; i++)
            _worth.Add(Icon("starWhite", 74));
    }

    /// <summary>The last one is the best: of the new ones, if there are any.</summary>
    private void Lay(List<(CardViewData Card, SetViewData Set, int Spare)> cards)
    {
        var spread = Array.Find(Spreads, spread => spread.Places.Length >= cards.Count) ?? Spreads[^1];
        // The sets come first, since the room they take lifts the lower edge for the cards. With
        // one set, lowest is -890 + 220 = -670, which leaves 1540 for a spread of 1620: fit is
        // about 0.95 and middle is 100. With no set there is room for 1760, and fit stays at 1.
        var lowest = Lowest + ShowSets(cards.Where(static card => card.Spare == 0).CountBy(static card => card.Set).ToList());
        var (fit, middle) = (MathF.Min((Highest - lowest) / spread.Height, 1), (Highest + lowest) / 2);
        foreach (var (index, (data, set, spare)) in cards.Index())
        {
            // Counts from the end, so the last card gets place 0. It alone goes to _stage, which
            // comes after the dusk in the scene, while the others lie on _table before it; so the
            // dusk darkens them and not the best.
            var place = cards.Count - 1 - index;
            var (x, y, angle) = spread.Places[place % spread.Places.Length];
            var card = new PackCard(data, set, spare, fit * (place == 0 ? spread.Best : spread.Other))
                .At(fit * x, middle + fit * y)
                .Turn(angle)
                .Off();
            (place == 0 ? _stage : _table).Add(card);
            _cards.Add(card);
        }
    }

    /// <summary>Shows the sets that get new cards. Returns how much room they take.</summary>
    private float ShowSets(List<KeyValuePair<SetViewData, int>> growing)
    {
        // Three sets share 560: each gets about 177 and a gap of 10. A single one would get 550
        // but is held to 210. Math.Max keeps the division valid when no card is new; the room is
        // then 0.
        var height = MathF.Min(RoomForSets / Math.Max(growing.Count, 1) - SetGap, LargeSet);
        foreach (var (set, coming) in growing)
            _rows.Add(_sets[set] = new GrowingSetView(set, coming, height));
        var room = growing.Count * (height + SetGap);
        _rows.At(0, Lowest + room / 2);
        return room;
    }

    private static void Throw(PackCard card)
    {
        // The motion offset is counted from the card's own place, so the flight starts at the pack
        // and ends at zero. For a card at (-250, -480), the start is (0, -380) less that, or (250,
        // 100). Nothing waits here; FlyOut does, after the last card.
        var way = new Vector2(0, PackHeight + 180) - Placing.RectOf(card).AnchoredPosition;
        PartMotion.Of(card).Offset(Vector2.Zero, FlightSeconds).From(way).Ease(Ease.OutBack);
        PartMotion.Of(card).Scale(1, FlightSeconds).From(new Vector2(0.2f)).Ease(Ease.OutQuad);
    }

    /// <summary>A firework; each star more brings paper from both sides, then from everywhere.</summary>
    private void Celebrate() => Array.ForEach(_burst[..Math.Min(2 * Feast - 1, _burst.Length)], static part => part.Play());

    /// <summary>The longer, the more stars it has, and its colour shines through.</summary>
    private async Task Tremble()
    {
        _aura.Tint = RarityLook(Best.Data.Rarity).Top;
        _ = PartMotion.Of(_aura).Alpha(1, 0.3f).From(0);
        // Whole division: three or four stars give two shakes, five give three.
        await Shake(Best, (Best.Data.Rarity + 1) / 2);
    }

    private async Task Shake(PackCard card, int times)
    {
        var motion = PartMotion.Of(card);
        for (var i = 0; i < times && !IsInHurry; i++)
        {
            AlbumSounds.Play(SoundFxType.BoxWiggleChains);
            await motion.Angle(5, 0.04f);
            await motion.Angle(-10, 0.07f);
            await motion.Angle(5, 0.04f);
            await Beat(0.12f);
        }
    }

    /// <summary>Moves a card to the middle of the screen at this height, or back to its place among the others.</summary>
    private static async Task Lift(PackCard card, float? height)
    {
        var (rect, motion) = (Placing.RectOf(card), PartMotion.Of(card));
        // The division comes before ??, so a null height gives scale 1. A card 900 high that is
        // lifted to 1180 grows to about 1.31.
        _ = motion.Scale(height / rect.Size.Y ?? 1, LiftSeconds).Ease(Ease.InOutQuad);
        await motion.Offset(height == null ? Vector2.Zero : -rect.AnchoredPosition, LiftSeconds).Ease(Ease.InOutQuad);
    }

    /// <summary>The card stays; a star from it tells its set.</summary>
    private async Task FlyInto(GrowingSetView set, PackCard card)
    {
        // Card and set lie under different parents, so both places are turned into the coordinates
        // of _flights. The star is laid at its target and starts with an offset of from - to.
        var (from, to) = (PlaceOf(card), PlaceOf(set.Goal));
        var flying = Group(StarSize, StarSize, new LightTail(StarSize * 0.5f), Icon("star", StarSize).At(0, 0)).At(to.X, to.Y);
        _flights.Add(flying);
        await PartMotion.Of(flying).Offset(Vector2.Zero, FlightSeconds).From(from - to).Ease(Ease.InOutCubic);
        if (IsDestroyed)
            return;
        flying.Destroy();
        await set.Take();

        Vector2 PlaceOf(SceneObject part)
        {
            var place = _flights.Transform.ToLocal(part.Transform.Position);
            return new Vector2(place.X, place.Y);
        }
    }

    /// <summary>One card after the other flies into the album.</summary>
    private Task FlyHome() => Task.WhenAll(_cards.Select(static async (card, order) =>
    {
        // The tasks start together and each waits its own turn: the first card leaves at once, the
        // third after 0.14 seconds. The hide scenario goes on when the last one is home.
        await Nelvora.Engine.Hosting.Wait.Seconds(order * BetweenCardsHome, card.SceneObject.Token);
        _ = PartMotion.Of(card).Scale(SmallestAtHome, HomeSeconds).Ease(Ease.InQuad);
        await PartMotion.Of(card).Offset(Album - Placing.RectOf(card).AnchoredPosition, HomeSeconds).Ease(Ease.InBack, 0.8f);
        // The card is still there at 0.08 of its size, so it has to be hidden.
        card.SceneObject.Active = false;
    }));

    /// <summary>The places for a certain number of cards; the best card has the first one.</summary>
    /// <param name="Height">Of all together.</param>
    /// <param name="Best">How high the best is.</param>
    /// <param name="Other">How high the others are.</param>
    private sealed record Spread(float Height, float Best, float Other, params (float X, float Y, float Angle)[] Places);
}

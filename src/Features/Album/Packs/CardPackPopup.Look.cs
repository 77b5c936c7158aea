using System.Numerics;
using Modules.CardsLiveOp.Runtime.Data;
using Modules.CardsLiveOp.Runtime.Data.ViewData;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Motion;
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Views;
using Nelvora.Game.Presentation.Scenarios;
using Nelvora.Game.Presentation.Sounds;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Modules.CardsLiveOp.Runtime.View;

public sealed partial class CardPackPopup
{
    private const float BetweenCards = 0.12f, FlightSeconds = 0.5f, TurnSeconds = 0.35f, BetweenDoubles = 0.07f, BeforeANewOne = 0.6f, ToLook = 0.7f, BetweenFlights = 0.3f;
    private const float PackHeight = -560, Lifted = 590, LiftedScale = 1.5f, LargeCard = 620, SmallCard = 410, RoomForSets = 630, SetGap = 10, LargeSet = 160;

    /// <summary>The best card lies in the middle, the others lean away from the pack's mouth.</summary>
    private static readonly (Vector2 Place, float Angle)[] Places = [(new(0, 470), 0), (new(-372, 490), 6), (new(372, 490), -6), (new(-350, 40), 11), (new(350, 40), -11)];

    /// <summary>Of four, three lie below the best one, which moves up for them.</summary>
    private static readonly (Vector2 Place, float Angle)[] PlacesOfFour = [(new(0, 545), 0), (new(-352, -32), 5), (new(352, -32), -5), (new(0, -16), 0)];

    /// <summary>The tab of the album in the lobby's bar.</summary>
    private static readonly Vector2 Album = new(-225, -1090);

    private readonly List<PackCard> _cards = [];
    private readonly Dictionary<SetViewData, GrowingSetView> _sets = [];
    private readonly SceneObject _lift, _all, _table, _stage, _light, _rows, _flights, _closed, _open, _worth;
    private readonly Image _aura;
    private readonly ScenarioBase _openScenario, _bestScenario, _waitScenario, _raysScenario;

    [Template("CardPackPopup")]
    public CardPackPopup()
    {
        _aura = Glow(1500);
        _aura.Additive = true;
        SceneObject sky, pack, strip, light, words, button, confetti, title, dusk, rays, splendour;
        var anywhere = Pressable(Glass(), "Tap to open", OnTapped);
        anywhere.GivesWay = false;
        Screen(
            sky = Group(0, 0, TreasureSky()).Fill(),
            title = Ribbon("Card pack", 760, Pink, 160).Top(110),
            confetti = Confetti().Off(),
            light = Glow(1300).At(0, -300).SceneObject.Off(),
            _lift = Group(0, 0, splendour = Group(0, 0, Rays(640).At(0, 0), Glow(900).At(0, 0), Twinkles(720, 700)).At(0, 0), pack = Group(520, 600,
                _open = Part("albumPack", 520, 600).Off(),
                strip = Part("albumPackStrip", 470, 140).At(0, 210).Off(),
                _closed = Part("albumPackClosed", 520, 600),
                _worth = Row(-6).At(0, -172)).At(0, 0)).At(0, PackHeight),
            _all = Group(0, 0,
                _table = Group(0, 0).At(0, 0),
                dusk = Shade().SceneObject.Off(),
                _light = Group(0, 0, _aura.At(0, 0).Off(), rays = Rays(760).At(0, 0).Off()),
                _stage = Group(0, 0).At(0, 0)).Fill(),
            _rows = Column(SetGap).At(0, -580).Off(),
            _flights = Group(0, 0).At(0, 0),
            words = TapHint("Tap to open").Off(),
            anywhere,
            button = Button("Collect", Close).Bottom(120).SceneObject.Off())
            .With(this);
        (Placing.RectOf(_lift).MotionOffset, Placing.RectOf(_lift).MotionScale) = (new(0, Lifted), new(LiftedScale));
        _showScenario = [Hide(splendour), Meanwhile(Emerge(sky, seconds: 0.3f)), Meanwhile(ComeFrom(title, y: 500)), ComeFrom(pack, y: 1900, seconds: 0.4f), Show(splendour), Meanwhile(Pop(splendour)), Call(WaitForTap)];
        _waitScenario = Loop(
            Show(words), AlbumSounds.Of(SoundFxType.BoxWiggleChains), Turn(pack, -5, 0.07f), Turn(pack, 10, 0.12f), Turn(pack, -10, 0.12f), Turn(pack, 5, 0.07f), Wait(0.9f));
        _raysScenario = Loop(Turn(rays, 360, 24));
        _openScenario =
        [
            Hide(words, splendour), Call(MakeRoom), Hide(_closed, _worth), Show(_open, strip), AlbumSounds.Of(SoundFxType.GiftSound),
            Meanwhile(Turn(strip, -140, 0.6f)), Meanwhile(Move(strip, 620, 380, 0.6f)), Meanwhile(Fade(strip, 0, 0.6f)),
            Show(light), Meanwhile(Pop(light)), Pulse(pack, 1.1f), Call(FlyOut), Call(TurnCards),
            Hide(light), Meanwhile(Move(pack, y: -900, seconds: 0.3f)), Meanwhile(Fade(pack, 0, 0.3f)),
            ComeFrom(_rows, y: -900), Call(FillSets), Hide(anywhere), Show(button), Pop(button),
        ];
        _bestScenario =
        [
            Meanwhile(Fade(dusk, 0.6f, 0.4f, from: 0)), Call(Tremble),
            Show(rays, confetti), Call(() => _raysScenario!.ExecuteSafe()), Meanwhile(Pop(rays)), AlbumSounds.Of(SoundFxType.LuckyTile), Call(TurnTheBest),
            Call(() => Beat(ToLook)), Fade(dusk, 0), Hide(dusk, _aura),
        ];
        _hideScenario =
        [
            Hide(button, light, rays, confetti, pack), Meanwhile(Sink(sky)), Meanwhile(Move(title, y: 500, seconds: 0.25f)), Meanwhile(Move(_rows, y: -900, seconds: 0.25f)),
            Call(FlyHome), Call(TellAlbum), Fade(SceneObject, 0),
        ];
    }

    /// <summary>Closed it fills the screen; what flies out of it needs the place.</summary>
    private async Task MakeRoom()
    {
        _ = PartMotion.Of(_lift).Scale(1, 0.25f).Ease(Ease.InOutQuad);
        await PartMotion.Of(_lift).Offset(Vector2.Zero, 0.25f).Ease(Ease.InOutQuad);
    }

    private PackCard Best => _cards[^1];

    /// <summary>Deals one after the other, from the whole album.</summary>
    [Sample("albumPackOpening")]
    public static SceneObject Sample()
    {
        var (table, album) = (Screen(DaySky()), SampleAlbum.Make());
        return table.With(new SampleAlbum.Opener(Deal));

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
        var foil = pack.Tooltip switch { 1 or 2 => "Blue", 3 => "", _ => "Gold" };
        (_closed.Get<Image>()!.Sprite, _open.Get<Image>()!.Sprite) = (Picture("albumPackClosed" + foil), Picture("albumPack" + foil));
        for (var i = 0; i < pack.Tooltip; i++)
            _worth.Add(Icon("starWhite", 74));
    }

    /// <summary>The last one is the best: of the new ones, if there are any.</summary>
    private void Add(CardViewData data, SetViewData set, bool isNew, int count)
    {
        var places = count == PlacesOfFour.Length ? PlacesOfFour : Places;
        var (place, angle) = places[(count - 1 - _cards.Count) % places.Length];
        var isBest = _cards.Count == count - 1;
        var card = new PackCard(data, set, isNew, isBest ? LargeCard : SmallCard).At(place.X, place.Y).Turn(angle).Off();
        (isBest ? _stage : _table).Add(card);
        if (isBest)
            _light.At(place.X, place.Y);
        _cards.Add(card);
    }

    /// <summary>Those that new cards come into; if there are none, the one that is nearest to its prize.</summary>
    private void ShowSets(List<SetViewData> sets)
    {
        var coming = _cards.Where(static card => card.IsNew).CountBy(static card => card.Set).ToDictionary();
        var shown = coming.Count > 0 ? sets.Where(coming.ContainsKey) : sets.Where(static set => !set.IsComplete).OrderByDescending(static set => set.CollectedCards.Value).Take(1);
        var height = MathF.Min(RoomForSets / Math.Max(coming.Count, 1) - SetGap, LargeSet);
        foreach (var set in shown)
        {
            _sets[set] = new GrowingSetView(set, coming.GetValueOrDefault(set), height);
            _rows.Add(_sets[set]);
        }
    }

    private static void Throw(PackCard card)
    {
        var way = new Vector2(0, PackHeight + 180) - Placing.RectOf(card).AnchoredPosition;
        PartMotion.Of(card).Offset(Vector2.Zero, FlightSeconds).From(way).Ease(Ease.OutBack);
        PartMotion.Of(card).Scale(1, FlightSeconds).From(new Vector2(0.2f)).Ease(Ease.OutQuad);
    }

    /// <summary>As often as it has stars, and its colour shines through.</summary>
    private async Task Tremble()
    {
        var motion = PartMotion.Of(Best);
        _ = motion.Scale(1.12f, 0.2f * Best.Data.Rarity);
        _aura.Tint = RarityLook(Best.Data.Rarity).Top;
        _ = PartMotion.Of(_aura).Alpha(1, 0.2f * Best.Data.Rarity).From(0);
        for (var i = 0; i < Best.Data.Rarity && _hurries < 2; i++)
        {
            AlbumSounds.Play(SoundFxType.BoxWiggleChains);
            await motion.Angle(5, 0.04f);
            await motion.Angle(-10, 0.07f);
            await motion.Angle(5, 0.04f);
            await Beat(0.12f);
        }
    }

    private async Task TurnTheBest()
    {
        await Best.Reveal(TurnSeconds * 1.4f);
        _ = PartMotion.Of(Best).Scale(1, 0.4f).From(new Vector2(1.25f)).Ease(Ease.OutBack);
    }

    private async Task FlyInto(GrowingSetView set, PackCard card)
    {
        var (from, to) = (PlaceOf(card), PlaceOf(set.Goal));
        var flying = card.Twin!.At(to.X, to.Y);
        _flights.Add(flying);
        _ = PartMotion.Of(flying).Scale(0.2f, FlightSeconds).From(Vector2.One).Ease(Ease.InQuad);
        await PartMotion.Of(flying).Offset(Vector2.Zero, FlightSeconds).From(from - to).Ease(Ease.InOutCubic);
        if (IsDestroyed)
            return;
        flying.Destroy();
        set.Take();

        Vector2 PlaceOf(SceneObject part)
        {
            var place = _flights.Transform.ToLocal(part.Transform.Position);
            return new Vector2(place.X, place.Y);
        }
    }

    private Task FlyHome()
    {
        PartMotion.Of(_all).Offset(Album, 0.4f).Ease(Ease.InQuad);
        PartMotion.Of(_all).Scale(0.06f, 0.4f).Ease(Ease.InQuad);
        return Nelvora.Engine.Hosting.Wait.Seconds(0.4);
    }
}

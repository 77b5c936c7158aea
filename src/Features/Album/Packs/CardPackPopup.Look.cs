using Modules.CardsLiveOp.Runtime.Data.ViewData;
using Nelvora.Engine;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Motion;
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Views;
using Nelvora.Game.Presentation.Scenarios;
using Nelvora.Game.Presentation.Sounds;
using Nelvora.Game.Presentation.Theme;
using Quillfen.ScenarioEditor;
using System.Numerics;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Modules.CardsLiveOp.Runtime.View;

public sealed partial class CardPackPopup
{
    private const float BetweenCards = 0.12f, FlightSeconds = 0.5f, PackHeight = -560, LargeCard = 640, SmallCard = 420;

    /// <summary>The rarest card stands in the middle, the others lean away from the pack's mouth.</summary>
    private static readonly (Vector2 Place, float Angle)[] Places = [(new(0, 450), 0), (new(-382, 470), 9), (new(382, 470), -9), (new(-364, 14), 16), (new(364, 14), -16)];

    /// <summary>The tab of the album in the lobby's bar.</summary>
    private static readonly Vector2 Album = new(-225, -1090);

    private readonly List<SceneObject> _cards = [];
    private readonly SceneObject _table;
    private readonly ScenarioBase _openScenario, _waitScenario;

    [Template("CardPackPopup")]
    public CardPackPopup()
    {
        SceneObject sky, pack, closed, open, strip, light, words, button, confetti, title;
        var anywhere = Pressable(Glass(), "Tap to open", OnTapped);
        anywhere.GivesWay = false;
        Screen(
            sky = TreasureSky(),
            title = Ribbon("Card pack", 760, Pink, 160).Top(110),
            confetti = Confetti().Off(),
            light = Glow(1300).At(0, -300).SceneObject.Off(),
            pack = Group(520, 600,
                open = Group(0, 0, Part("albumPack", 520, 600), strip = Part("albumPackStrip", 470, 140).At(0, 210)).At(0, 0).Off(),
                closed = Part("albumPackClosed", 520, 600)).At(0, PackHeight),
            _table = Group(0, 0).At(0, 0),
            words = Label("Tap to open", Title.At(68).On(Violet), 1000).Bottom(170).Off(),
            anywhere,
            button = Button("Collect", Close, Green, 600, 180).Bottom(130).SceneObject.Off())
            .With(this);
        _showScenario = [Meanwhile(Fade(sky, 1, from: 0)), Meanwhile(ComeFrom(title, y: 500)), ComeFrom(pack, y: 1900, seconds: 0.4f), Call(() => _waitScenario!.ExecuteSafe())];
        _waitScenario = Loop(
            Show(words), AlbumSounds.Of(SoundFxType.BoxWiggleChains), Turn(pack, -5, 0.07f), Turn(pack, 10, 0.12f), Turn(pack, -10, 0.12f), Turn(pack, 5, 0.07f), Wait(0.9f));
        _openScenario =
        [
            Hide(words, closed), Show(open), AlbumSounds.Of(SoundFxType.GiftSound), Meanwhile(Turn(strip, -140, 0.6f)), Meanwhile(Move(strip, 620, 380, 0.6f)), Meanwhile(Fade(strip, 0, 0.6f)),
            Show(light, confetti), Meanwhile(Pop(light)), Pulse(pack, 1.1f), Call(FlyOut), Hide(anywhere), Show(button), Pop(button),
        ];
        _hideScenario = [Hide(button, light), Meanwhile(Move(pack, y: -900, seconds: 0.3f)), Call(FlyHome), Fade(SceneObject, 0)];
    }

    [Sample("albumPackOpening")]
    public static SceneObject Sample()
    {
        var popup = new CardPackPopup();
        return popup.SceneObject.With(new SampleAlbum.Opener(() =>
        {
            popup.ShowCards(SampleAlbum.Pack());
            popup.ShowAsync().Forget();
        }));
    }

    private static SceneObject Part(string picture, float width, float height)
    {
        var part = Group(width, height);
        part.Add(new Image { Sprite = Picture(picture) });
        return part.At(0, 0);
    }

    /// <summary>The last one is the largest.</summary>
    private void Add(CardViewData data, Color color, int count)
    {
        var (place, angle) = Places[(count - 1 - _cards.Count) % Places.Length];
        var isBest = _cards.Count == count - 1;
        var card = new CardView().Resize(isBest ? LargeCard : SmallCard);
        card.Initialize(data, color, showDuplicatesBadge: false, showMissingCardFrame: false, isClickable: false).Forget();
        var holder = Group(0, 0, card.At(0, 0)).At(place.X, place.Y).Turn(angle).Off();
        card.SceneObject.Add(new Floating(height: 9, seconds: 3.2f, phase: _cards.Count * 0.23f));
        _table.Add(holder);
        _cards.Add(holder);
    }

    private static void Throw(SceneObject card)
    {
        var way = new Vector2(0, PackHeight + 180) - Placing.RectOf(card).AnchoredPosition;
        PartMotion.Of(card).Offset(Vector2.Zero, FlightSeconds).From(way).Ease(Ease.OutBack);
        PartMotion.Of(card).Scale(1, FlightSeconds).From(new Vector2(0.2f)).Ease(Ease.OutQuad);
    }

    private Task FlyHome()
    {
        PartMotion.Of(_table).Offset(Album, 0.35f).Ease(Ease.InQuad);
        PartMotion.Of(_table).Scale(0.08f, 0.35f).Ease(Ease.InQuad);
        return Nelvora.Engine.Hosting.Wait.Seconds(0.35);
    }
}

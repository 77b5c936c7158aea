using System.Numerics;
using Nelvora.Engine;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Particles;
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Views;
using Nelvora.Game.Presentation.ProgressBars;
using Nelvora.Game.Presentation.Sounds;
using Nelvora.Game.Screens.Samples;
using Quillfen.Nelvora.Common;
using Quillfen.Nelvora.Localization;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Features.WeeklyPass.Screens;

public sealed partial class NelvoPassMainPopUp
{
    private const float HeaderHeight = 306, CardWidth = 930, BankHeight = 206, BankTop = 1460, TicketsHeight = 128, TicketsTop = BankTop + BankHeight + 12;
    private const float ListTop = HeaderHeight + 16 - UnderHeader, ListHeight = 1130 + UnderHeader, HeadsHeight = 88, HeadsRoom = 106;
    private const int TicketPlaces = 4;

    private readonly TimerView _timer;
    private readonly ProgressBarComponent _cups, _coins;
    private readonly LocalizedText _title = PopupTitle("NELVO_PASS_NAME"), _next, _ticketWords;
    private readonly RecyclingList<WeeklyPassRowData> _steps;
    private readonly NelvoPassBankAnimationController _chest = new();
    private readonly SceneObject[] _tickets = [.. Enumerable.Range(0, TicketPlaces).Select(static _ => Icon("stamp", 112).SceneObject)];
    private readonly SceneObject _bank, _savings, _closedBank, _loyalty, _freePass, _buy, _collect, _bought, _premiumGround, _heads;
    private readonly ScenarioBase _celebrates;

    [Template(ScreenName)]
    public NelvoPassMainPopUp()
    {
        ParticleSystem[] fireworks = [Firework(Color.Hex("FFE27A")), Firework(Color.Hex("8FE9FF")), Firework(Color.Hex("FF8FC8"))];
        Screen(
            BackGroundImage = Shade(),
            PopUpContainer = Popup(_title, height: 2072, OnCloseButtonDown,
                (_steps = List<WeeklyPassRowData>(930, ListHeight, NelvoPassStepRow.PitchOf, () => new NelvoPassStepRow(Claim, BuyFor), UnderHeader)).Top(ListTop),
                _heads = Group(930, HeaderHeight + HeadsRoom, ListFloor(930, HeadsRoom, isAbove: true).Bottom(0), NelvoPassStepRow.Heads(HeadsHeight).Bottom(0)).Top(0).Off(),
                Header(HeaderHeight, StageLights(PopupWidth - 24, HeaderHeight).At(0, 0), Twinkles(900, 260).At(0, 0),
                    _premiumGround = Header(Gold, HeaderHeight, Twinkles(900, 300).At(0, 0)).Top(0).Off(),
                    IconButton("info", OnInfoButtonDown, Blue, 112).Corner(Vector2.UnitY, 30, 72),
                    _timer = Timer(290, TimeFormatterKind.LegacyDurationFormatter).At(0, 46),
                    Icon("trophy", 116).At(-284, -62), CountingBar(550, 76, out _cups, Green).At(41, -62), (_next = Tag("", 100, Orange, 100)).At(366, -62)),
                _bank = Card(Gold, CardWidth, BankHeight, Within(CardWidth, BankHeight, _chest.Left(30)),
                    _savings = Group(CardWidth, BankHeight, Label("Bank", LargeInk, 500).Top(24, 150), CountingBar(460, 80, out _coins, Orange).Bottom(34, 166), Icon("coin", 96).Bottom(26, -76)).At(0, 0),
                    _closedBank = Folding(Label("NELVO_PASS_HERO_CHEST_TEXT1", LargeInk, 560), 170).At(140, 0)).Top(BankTop),
                _loyalty = Card(Gold, CardWidth, TicketsHeight, _freePass = Twinkles(CardWidth, TicketsHeight),
                    Row(0, _tickets).Left(20), Icon("becomes", 70).At(50, 0), (_ticketWords = Folding(Label("", LargeInk, 340), 116)).Right(24)).Top(TicketsTop),
                _buy = Button("Activate", OnActivate, icon: "crown").Bottom(64).SceneObject,
                _collect = Button("Collect all", Leave).Bottom(64).SceneObject.Off(),
                _bought = Card(Gold, 640, 130, Row(20, Icon("tick", 80), Hugging(Label("The pass is yours", LargeInk, 0), 480)).At(0, 4)).Bottom(84).Off()),
            Place(fireworks[0]).At(-260, 620), Place(fireworks[1]).At(280, 740), Place(fireworks[2]).At(0, 420))
            .With(this);
        Pressable(_bank, "bank", OnBank);
        Pressable(_loyalty, "tickets", OnTickets);
        Pressable(_bought, "bought", OnBought);
        _celebrates =
        [
            Sound(SoundFxType.NewNelvoPassUnlock), Meanwhile(Pop(_bought)),
            Meanwhile(Play(fireworks[0])), Wait(0.3f), Meanwhile(Play(fireworks[1])), Wait(0.3f), Meanwhile(Play(fireworks[2])),
        ];
    }

    [Sample("weeklyPass")]
    public static SceneObject HalfWay() => SampleOpening.Open(new NelvoPassMainPopUp(), SampleWeek.At(cups: 17));

    [Sample("weeklyPassBank")]
    public static SceneObject InTheBank() => SampleOpening.Open(new NelvoPassMainPopUp(), SampleWeek.At(cups: 90, isPurchased: true, isFetched: true));

    [Sample("weeklyPassPremium")]
    public static SceneObject WithBothPasses() => SampleOpening.Open(new NelvoPassMainPopUp(), SampleWeek.At(cups: 90, isPurchased: true, isPremium: true, isPremiumBought: true, isFetched: true));

    [Sample("weeklyPassUpgrade")]
    public static SceneObject WithThePlainPass() => SampleOpening.Open(new NelvoPassMainPopUp(), SampleWeek.At(cups: 90, isPurchased: true, isPremium: true));

    /// <summary>Light ends at the card's edge.</summary>
    private static SceneObject Within(float width, float height, SceneObject part)
    {
        var frame = Group(width, height, part).At(0, 0);
        frame.Add(new Mask { Radius = 40 });
        return frame;
    }

    private static SceneObject Place(ParticleSystem particles)
    {
        var place = Group(0, 0);
        place.Add(particles);
        return place;
    }

    /// <summary>Two columns have heads, and the list begins below them.</summary>
    private void ShowHeads(bool areTwo)
    {
        _heads.Active = areTwo;
        var room = areTwo ? HeadsRoom : 0;
        _steps.Whole.Top(ListTop + room);
        Placing.RectOf(_steps.Whole).SizeDelta = new(930, ListHeight - room);
    }

    private void ShowTickets(int earned, int needed, bool isFree)
    {
        foreach (var (index, ticket) in _tickets.Index())
            ticket.Get<Image>()!.Sprite = Picture(index < earned ? "stamp" : "stampPlace");
        _freePass.Active = isFree;
        var words = isFree ? "NELVO_PASS_FREE_PASS_READY" : "A ticket with every pass. Four are a free pass!";
        _ticketWords.SetLocalization(words, words, needed);
    }
}

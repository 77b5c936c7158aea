/*
 * Builds the whole scene of the weekly pass popup in the constructor and keeps handles to the
 * pieces that change later. Many of those begin hidden or with empty text, and Draw, ShowProgress
 * and ShowBank fill them once a week is known. ShowHeads and ShowTickets are the helpers that Draw
 * uses for the column headings and the ticket card. The two scenarios prepared here are run by
 * Activate and ShowPurchase. The sample methods open the same popup with invented weeks.
 */
using Nelvora.Engine;
using Nelvora.Engine.Particles;
using Nelvora.Engine.Views;
using Nelvora.Game.Presentation.ProgressBars;
using Nelvora.Game.Presentation.Sounds;
using Nelvora.Game.Presentation.Theme;
using Nelvora.Game.Screens.Samples;
using Quillfen.Nelvora.Common;
using Quillfen.Nelvora.Localization;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Features.WeeklyPass.Screens;

public sealed partial class NelvoPassMainPopUp
{
    /// <summary>
    /// PanelTop and BankTop are measured on the screen, the other tops inside the panel. TicketsTop
    /// is 150 + 1142 = 1292 and ButtonTop is 1292 + 104 + 24 = 1420, so a taller header or ticket
    /// card pushes down what follows.
    /// </summary>
    private const float PanelTop = 772, BankTop = 276, HeaderHeight = 150, CardWidth = 930,
        TicketsHeight = 104, TicketsTop = HeaderHeight + 1142, ButtonTop = TicketsTop + TicketsHeight + 24;
    /// <summary>
    /// The list begins UnderHeader higher and is taller by the same amount, so its bottom edge
    /// stays at 150 + 16 + 1120 = 1286, just above the tickets at 1292.
    /// </summary>
    private const float ListTop = HeaderHeight + 16 - UnderHeader, ListHeight = 1120 + UnderHeader, HeadsHeight = 88, HeadsRoom = 106;
    /// <summary>
    /// The ticket text below says "Four" in plain words, so a change here needs a change there too.
    /// </summary>
    private const int TicketPlaces = 4;

    private readonly TimerView _timer;
    private readonly ProgressBarComponent _cups;
    private readonly LocalizedText _title = Ribbon("NELVO_PASS_NAME", 800, EventLooks.WeeklyPass), _next, _ticketWords, _saved, _boughtName;
    private readonly RecyclingList<WeeklyPassRowData> _steps;
    private readonly NelvoPassBankAnimationController _chest = new();
    private readonly SceneObject[] _tickets = [.. Enumerable.Range(0, TicketPlaces).Select(static _ => Icon("stamp", 92).SceneObject)];
    private readonly SceneObject _bank, _savings, _closedBank, _loyalty, _freePass, _buy, _collect, _bought, _premiumGround, _heads, _coin;
    /// <summary>
    /// Both refer to pieces of the scene, so they can only be built after Screen has run in the
    /// constructor.
    /// </summary>
    private readonly ScenarioBase _arrives, _celebrates;

    [Template(ScreenName)]
    public NelvoPassMainPopUp()
    {
        // Made before the scene because each firework is needed twice, once to be placed and once
        // in the celebration.
        ParticleSystem[] fireworks = [Firework(Color.Hex("FFE27A")), Firework(Color.Hex("8FE9FF")), Firework(Color.Hex("FF8FC8"))];
        SceneObject panel, cave;
        // The fields are assigned inside the arguments, so each handle is taken at the spot where
        // its piece is built. The code after this call relies on them.
        Screen(
            PageGround(Color.Hex("432A9E")), Panorama("vaultCave", 844),
            _bank = Group(880, PanelTop - BankTop - 10,
                cave = Group(
                    880, 300, GroundShadow(400).Top(254), _chest.Top(0),
                    Standing(Stance.Amazed.Of("tiger"), 184, -300), Standing(Stance.Cheering.Of("owl"), 184, 300))
                    .Top(26),
                _savings = Group(420, 90, (_saved = Tag("", 360, Dark, 80)).At(20, 0), Icon("coin", 108).At(-150, 0)).Bottom(6),
                _closedBank = Tag("NELVO_PASS_HERO_CHEST_TEXT1", 800, Dark, 76, lines: 2).Bottom(2).Whole).Top(BankTop),
            panel = Panel(PopupWidth, CanvasRenderer.DesignHeight - PanelTop - 24,
                (_steps = List<WeeklyPassRowData>(930, ListHeight, NelvoPassStepRow.PitchOf, () => new NelvoPassStepRow(Claim, BuyFor), UnderHeader))
                    .Top(ListTop),
                _heads = Group(
                    930, HeaderHeight + HeadsRoom, ListFloor(930, HeadsRoom, isAbove: true).Bottom(0),
                    NelvoPassStepRow.Heads(HeadsHeight).Bottom(0))
                    .Top(0)
                    .Off(),
                Header(HeaderHeight, _premiumGround = Header(Gold, HeaderHeight).Top(0).Off(),
                    Icon("trophy", 116).At(-330, 0), CountingBar(550, 76, out _cups, Green).At(-5, 0),
                    (_next = Tag("", 100, Orange, 100)).At(320, 0), _coin = Icon("coin", 104).At(320, 0).Off()),
                _loyalty = Card(Gold, CardWidth, TicketsHeight, _freePass = Twinkles(CardWidth, TicketsHeight),
                    Row(0, _tickets).Left(20), Icon("becomes", 60).At(-12, 0), (_ticketWords = Folding(Label("", Ink.At(46), 410), 92)).Right(24))
                        .Top(TicketsTop),
                // Calmer than the prizes that wait above.
                _buy = Button("Activate", OnActivate, Orange, 520, 140, "crown").Top(ButtonTop + 18).SceneObject,
                _collect = Button("Collect all", Leave).Top(ButtonTop).SceneObject.Off(),
                _bought = Card(Gold, 640, 130, Row(20, Icon("tick", 80), _boughtName = Hugging(Label("", LargeInk, 0), 480)).At(0, 4))
                    .Top(ButtonTop + 26)
                    .Off()).Top(PanelTop),
            _title.Top(44).Whole,
            (_timer = Timer(290, TimeFormatterKind.LegacyDurationFormatter)).Top(212),
            Sides(PageInfo(OnInfoButtonDown), PageCross(OnCloseButtonDown)),
            Place(fireworks[0]).At(-260, 620), Place(fireworks[1]).At(280, 740), Place(fireworks[2]).At(0, 420))
            .With(this);
        // Scales the chest, its shadow and both animals together. Sizes written inside the cave
        // are those before scaling: an animal of 184 appears about 217 wide.
        cave.Transform.LocalScale = new(1.18f);
        Pressable(_bank, "bank", OnBank);
        Pressable(_loyalty, "tickets", OnTickets);
        Pressable(_bought, "bought", OnBought);
        _arrives = [Meanwhile(Pop(_bank)), ComeFrom(panel, y: -1600)];
        // The pauses stand between fireworks that play meanwhile, so they start 0.3 seconds apart
        // instead of one after another.
        _celebrates =
        [
            Sound(SoundFxType.NewNelvoPassUnlock), Meanwhile(Pop(_bought)),
            Meanwhile(Play(fireworks[0])), Pause(0.3f), Meanwhile(Play(fireworks[1])), Pause(0.3f), Meanwhile(Play(fireworks[2])),
        ];
    }

    [Sample("weeklyPass")]
    public static SceneObject HalfWay() => SampleOpening.Open(new NelvoPassMainPopUp(), SampleWeek.At(cups: 17));

    [Sample("weeklyPassBank")]
    public static SceneObject InTheBank() =>
        SampleOpening.Open(new NelvoPassMainPopUp(), SampleWeek.At(cups: 90, isPurchased: true, isFetched: true));

    [Sample("weeklyPassPremium")]
    public static SceneObject WithBothPasses() => SampleOpening.Open(
        new NelvoPassMainPopUp(), SampleWeek.At(cups: 90, isPurchased: true, isPremium: true, isPremiumBought: true, isFetched: true));

    /// <summary>
    /// The pass is bought and premium is on but not bought, which is the case where Draw labels the
    /// button "Upgrade".
    /// </summary>
    [Sample("weeklyPassUpgrade")]
    public static SceneObject WithThePlainPass() =>
        SampleOpening.Open(new NelvoPassMainPopUp(), SampleWeek.At(cups: 90, isPurchased: true, isPremium: true));

    /// <summary>An animal that guards the vault.</summary>
    private static SceneObject Standing(string guest, float size, float x) =>
        Group(
            size, size, Glow(size * 1.7f).At(0, 0), GroundShadow(size * 0.7f).Bottom(-14),
            WavingFigure(guest, size, 0.5f + x / PopupWidth).At(0, 0))
            .Top(300 - size, x);

    /// <summary>
    /// Wraps the particles in a group without size, so that they can be positioned with At like
    /// other pieces.
    /// </summary>
    private static SceneObject Place(ParticleSystem particles)
    {
        var place = Group(0, 0);
        place.Add(particles);
        return place;
    }

    /// <summary>Shows the headings if there are two columns. The list then begins below them.</summary>
    private void ShowHeads(bool areTwo)
    {
        _heads.Active = areTwo;
        var room = areTwo ? HeadsRoom : 0;
        // Top and height change by the same 106, so the list loses room above and its bottom edge
        // stays where it was. Changing only one of them would move the list over the tickets or
        // leave a gap.
        _steps.Whole.Top(ListTop + room);
        Placing.RectOf(_steps.Whole).SizeDelta = new(930, ListHeight - room);
    }

    private void ShowTickets(int earned, int needed, bool isFree)
    {
        // With 3 earned tickets, places 0 to 2 get a stamp and place 3 stays empty. More than four
        // simply fill every place.
        foreach (var (index, ticket) in _tickets.Index())
            ticket.Get<Image>()!.Sprite = Picture(index < earned ? "stamp" : "stampPlace");
        _freePass.Active = isFree;
        var words = isFree ? "NELVO_PASS_FREE_PASS_READY" : "A ticket with every pass. Four are a free pass!";
        // The needed count only goes into the text as an argument and doesn't change how many
        // places are drawn.
        _ticketWords.SetLocalization(words, words, needed);
    }
}

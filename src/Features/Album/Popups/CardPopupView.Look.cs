/*
 * Builds the popup's screen and the scenarios that switch it between states. The constructor
 * creates the controls of all states at once, and those that depend on the state start turned off.
 * Each scenario but the empty one turns on the few it needs; ChooseState picks the scenario and,
 * where the button is offered, its handler.
 */
using Nelvora.Engine.Views;
using Quillfen.Nelvora.Common;
using Quillfen.Nelvora.Localization;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Modules.CardsLiveOp.Runtime.View;

public sealed partial class CardPopupView
{
    private const float CardSize = 1100;

    private readonly SceneObject _cardItemContainer;
    private readonly LocalizedText _dailyLimit, _buttonWords;
    private readonly TimerView _timer;
    private readonly Button _sendAskButton;
    private readonly ScenarioBase _emptyScenario, _sendScenario, _askScenario,
        _goldenScenario, _missingScenario, _singleCardScenario, _sendCoolDownScneario;

    [Template("AlbumCardPopup")]
    public CardPopupView()
    {
        SceneObject button, wait, words, limit;
        LocalizedText said;
        // Kept in a field so that the send and ask scenarios can give the same button other words.
        _buttonWords = ButtonLabel(Green, 720, 170);
        Screen(
            Pressable(Shade().SceneObject, "shade", OnClick).SceneObject,
            Glow(1500).At(0, 200),
            _cardItemContainer = Group(CardWidth, CardHeight).At(0, 200),
            button = (_sendAskButton = Button(_buttonWords, static () => { }, Green, 720, 170)).Bottom(330).SceneObject.Off(),
            limit = (_dailyLimit = Tag("", 900, Dark, 84, lines: 2)).Bottom(160).Whole.Off(),
            words = (said = Tag("", 960, Dark, 96, lines: 2)).Bottom(330).Whole.Off(),
            wait = Row(24, Label("More tomorrow", Words.At(50), 420), _timer = Timer(280)).Bottom(370).Off(),
            PageCross(OnClick))
            .With(this);
        _showScenario = [Pop(_cardItemContainer)];
        _hideScenario = [Fade(SceneObject, 0)];
        _emptyScenario = [Hide(button, limit, words, wait)];
        // Also hides the words and the waiting row, since this can follow the cool-down scenario
        // while the popup is open, and the button takes their place.
        _sendScenario = [Say(_buttonWords, "Send to a friend"), Hide(words, wait), Show(button, limit)];
        _askScenario = [Say(_buttonWords, "Ask for it"), Show(button)];
        _goldenScenario = [Say(said, "Golden cards stay with you"), Show(words)];
        _missingScenario = [Say(said, "Win levels and open chests: that brings packs of cards"), Show(words)];
        _singleCardScenario = [Say(said, "Get it once more, and a friend can have one"), Show(words)];
        _sendCoolDownScneario = [Show(wait, limit)];

        // Call delays the change until the scenario runs. Set directly, the texts would all be
        // written in the constructor and the last would win.
        static BaseCommand Say(LocalizedText text, string words) => Call(() => text.SetLocalization(words, words));
    }

    [Sample("albumCard")]
    public static CardPopupViewData Spare() => SampleAlbum.Card("marshmallow", amount: 1);

    /// <summary>
    /// With an amount of 0, a tradable card that is not rare leads to the ask or the missing state
    /// while trading is on.
    /// </summary>
    [Sample("albumCardMissing")]
    public static CardPopupViewData Missing() => SampleAlbum.Card("hotCocoa", amount: 0);

    [Sample("albumCardSpare")]
    public static CardPopupViewData Sendable() => SampleAlbum.Card("guitar", amount: 3);
}

/*
 * Tells players which level they have to reach for the masters, with three prizes on steps and a
 * Play button. Activate fills the text from the arguments and reports that it was shown; both
 * buttons note a reason and close; Deactivate runs the completion action and reports the closing
 * with that reason. The reports share _message, the text as it was shown, so Activate has to come
 * before them.
 */
using Modules.NelvoMaster.Scripts.Data;
using Nelvora.Core;
using Nelvora.Engine.Views;
using Nelvora.Features.Masters.Reports;
using Nelvora.Game.Lobby;
using Nelvora.Game.Presentation.Theme;
using Nelvora.Game.Screens;
using Nelvora.Game.Screens.Samples;
using Quillfen.Nelvora.Localization;
using UI.PopUpNs;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Features.Masters.Screens;

public sealed class NelvoMasterIntroductionScreenArguments(DisplayType type, int variant, int levelToEnterNelvoMasters, Action? onComplete)
    : ScreenArguments(onComplete)
{
    public DisplayType Type { get; } = type;

    /// <summary>0 promises no rewards.</summary>
    public int Variant { get; } = variant;
    public int LevelToEnterNelvoMasters { get; } = levelToEnterNelvoMasters;
}

/// <summary>Shows players who aren't there yet where the masters' levels begin.</summary>
public sealed class NelvoMasterIntroductionPopup : PopUp
{
    public const string ScreenName = "NelvoMasterIntroductionPopup";
    private const float StepWidth = 310, StepsHeight = 820;
    private const string ZmIntroductionNoRewards = "JX_INTRODUCTION_NO_REWARDS", ZmIntroductionRewards = "JX_INTRODUCTION_REWARDS",
        ZmIntroductionDefaultDescription = "Reach level {0} to enter Nelvo Masters!";

    private readonly LocalizedText description = FeastMessage("");
    private readonly NelvoMasterTimer _timeLeft = new(isOfEvent: true);
    private MastersReporter _reporter = null!;
    private ILobbyPlay _play = null!;
    private string _closeReason = "", _message = "";

    /// <summary>
    /// At places the middle of the steps' group, so half its height is added to stand its foot on
    /// the theatre's floor. The steps are 310 wide and 310 apart, so they touch.
    /// </summary>
    [Template(ScreenName)]
    public NelvoMasterIntroductionPopup() => Screen(
        Theatre(),
        PopUpContainer = Moment(FeastTitle("Hole Master", EventLooks.Masters).Whole, OnCloseButtonDown,
            Burst(2000).At(0, 130), _timeLeft.Top(400),
            Group(3 * StepWidth, StepsHeight,
                Prize(2, Silver, 260, -StepWidth, Icon("gem", 260)), Prize(3, Bronze, 210, StepWidth, Icon("trophy", 260)),
                Icon("laurel", 560).Bottom(270), Prize(1, Winner, 360, 0, Icon("crown", 360)))
                .At(0, TheatreFloor + StepsHeight / 2),
            Twinkles(900, 800).At(0, 160), description.Whole, Button("Play", OnPlayButtonDown).Bottom(FeastButton)))
        .With(this);

    [Sample("mastersIntroduction")]
    public static SceneObject Sample()
    {
        var popup = new NelvoMasterIntroductionPopup();
        popup._timeLeft.ShowSample(TimeSpan.FromHours(103));
        return SampleOpening.Open(popup, new NelvoMasterIntroductionScreenArguments(DisplayType.LobbyReturn, 1, 60, onComplete: null));
    }

    /// <summary>
    /// The name of the display type for the reports, or an empty text if the arguments are missing
    /// or of another type.
    /// </summary>
    private string Source => $"{(_screenArguments as NelvoMasterIntroductionScreenArguments)?.Type}";

    [Inject]
    public void Inject(MastersReporter reporter, ILobbyPlay play) => (_reporter, _play) = (reporter, play);

    public override string GetName() => ScreenName;

    public override void Activate(ScreenArguments? screenArguments)
    {
        base.Activate(screenArguments);
        // Needs its own kind of arguments: another type fails at this cast, and null at Variant
        // below.
        var shown = (NelvoMasterIntroductionScreenArguments)screenArguments!;
        // Variant 0 picks the text without rewards, any other value the one with them. The level
        // fills {0}: with 60 the default text begins "Reach level 60".
        description.SetLocalization(
            shown.Variant == 0 ? ZmIntroductionNoRewards : ZmIntroductionRewards,
            ZmIntroductionDefaultDescription,
            shown.LevelToEnterNelvoMasters);
        // Cleared so that a closing without a button isn't reported with the reason of the time
        // before.
        _closeReason = "";
        // Read after the text is set, so the reports carry the finished sentence and not its key.
        _message = description.SceneObject.Get<Text>()!.Value;
        _reporter.SendNelvoMasterIntroductionPopupDisplayed(_message, Source);
    }

    public override void Deactivate(CloseScreenArguments closeScreenArguments)
    {
        base.Deactivate(closeScreenArguments);
        // Hangs on Deactivate and not on the buttons, so the caller goes on however the pop-up was
        // closed.
        _screenArguments?.onCompleteAction?.Invoke();
        _reporter.SendNelvoMasterIntroductionPopupClosed(_message, Source, _closeReason);
    }

    /// <summary>A prize of the masters on its numbered step.</summary>
    private static SceneObject Prize(int rank, Look look, float height, float x, SceneObject picture) =>
        Group(StepWidth, StepsHeight, NumberedStep(rank, look, StepWidth, height).Bottom(0), picture.Bottom(height - 16)).Bottom(0, x);

    private void OnCloseButtonDown() => Leave("Close Button Clicked");

    /// <summary>
    /// The click is reported before the closing, and the game is started after Close has been
    /// called.
    /// </summary>
    private void OnPlayButtonDown()
    {
        _reporter.SendNelvoMasterIntroductionPlayClicked(_message, Source);
        Leave("Play Clicked");
        _play.Play(GameState.NORMALSEQUENCE);
    }

    private void Leave(string reason)
    {
        // Set before Close, since Deactivate reads it for the report.
        _closeReason = reason;
        Close();
    }
}

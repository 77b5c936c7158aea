/*
 * Announces a new week and lets the player join it, and explains the rules in a second popup. On
 * the first, the continue button checks the connection, closes the popup, joins the week and opens
 * the main popup. The completion callback comes last, once that task has ended. Both popups tell
 * PassSeen when they open and close.
 */
using Modules.OnlineOnlyMode.Service;
using Nelvora.Engine.Views;
using Nelvora.Features.WeeklyPass.Reports;
using Nelvora.Game.Presentation.Theme;
using Nelvora.Game.Screens;
using Nelvora.Game.Screens.Samples;
using UI.PopUpNs;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Features.WeeklyPass.Screens;

/// <summary>
/// Announces a new week. A player who goes on takes part and sees the pass. Only used if <c>NelvoPassConfigData.enabled</c> is true.
/// </summary>
public sealed class NelvoPassStartedPopUp : PopUp
{
    public const string ScreenName = "NelvoPassStartedPopUp";

    private const string Page = "Join";

    /// <summary>
    /// Set through Inject, which has to happen before the player can continue.
    /// </summary>
    private IConnectionCheckService _connection = null!;

    [Template(ScreenName)]
    public NelvoPassStartedPopUp() => Screen(
        Theatre(),
        PopUpContainer = Moment(FeastTitle("NELVO_PASS_NAME", EventLooks.WeeklyPass).Whole, OnContinueButtonDown,
            Burst(2000).At(0, 130), PrizeStand(820).At(0, TheatreFloor + 20), Icon("laurel", 1000).At(0, 90), Icon("trophy", 780).At(0, 46),
            Standing(Figure(Stance.Amazed.Of("tiger"), 350, 0.2f), -360, MomentGround + 30),
            Standing(Figure(Stance.Cheering.Of("owl"), 350, 0.7f), 360, MomentGround + 30),
            Twinkles(900, 800).At(0, 160),
            FeastMessage("A new week begins. Win levels and fill your pass!").Whole,
            Button("Let's go!", OnContinueButtonDown).Bottom(FeastButton)))
        .With(this);

    [Sample("weeklyPassStart")]
    public static SceneObject Sample() => SampleOpening.Open(new NelvoPassStartedPopUp(), SampleWeek.At(cups: 0));

    [Inject]
    public void Inject(IConnectionCheckService connection) => _connection = connection;

    public override string GetName() => ScreenName;

    public override void Activate(ScreenArguments? screenArguments)
    {
        base.Activate(screenArguments);
        PassSeen.Opened(Page);
    }

    public override void Deactivate(CloseScreenArguments closeScreenArguments)
    {
        base.Deactivate(closeScreenArguments);
        PassSeen.Closed(Page);
    }

    /// <summary>
    /// Given to both the scene as a whole and the button, so it can be called from either.
    /// </summary>
    private void OnContinueButtonDown()
    {
        // A second tap meets a popup that is on its way out.
        var shown = _screenArguments as WeeklyPassScreenArguments;
        // Reported before the connection check, so a press without a connection counts as well.
        if (shown != null)
            PassSeen.Pressed(Page, "join");
        // Returns before the arguments are cleared, so the player can press again once the
        // connection is back.
        if (_connection.ConnectionLostView.TryShowInternetConnectionLostPopup(
            "NelvoPassStartedPopup_OnContinueButtonDown", onCompleteAction: null))
            return;
        WeeklyPassScreens.Close(ScreenName);
        if (shown == null)
            return;
        // A second tap then finds null, closes the popup again at most, and doesn't join twice.
        // The arguments live on in the local variable for JoinAndShow.
        _screenArguments = null;
        JoinAndShow(shown).Forget();
    }

    /// <summary>
    /// Joins first, so the main popup opens on a week the player already takes part in. The
    /// callback waits for the task of OpenMain, or follows at once if there are no screens.
    /// </summary>
    private static async Task JoinAndShow(WeeklyPassScreenArguments shown)
    {
        shown.Pass.Join();
        if (shown.Screens != null)
            await shown.Screens.OpenMain();
        shown.onCompleteAction?.Invoke();
    }
}

/// <summary>How the pass works. It also opens from the cups before a level.</summary>
[method: Template(NelvoPassInfoPopUp.ScreenName)]
public sealed class NelvoPassInfoPopUp() : InfoPopUp(
    ScreenName, SceneHeader("vaultCave", 400, below: 176, Reader("trophy")), ("trophy", "WEEKLY_PASS_CUPS"),
    ("gift", "Cups fill steps, and each step brings a reward"), ("chest", "After the last step they fill a bank with coins"),
    ("crown", "NELVO_PASS_INFO_ACTIVATE"))
{
    /// <summary>
    /// Names the template and the screen alike, and the main popup opens it by this constant, so
    /// the three can't drift apart.
    /// </summary>
    public const string ScreenName = "NelvoPassInfoPopUp";

    private const string Page = "Info";

    /// <summary>
    /// Plain arguments are enough here, since this popup reads nothing from the week.
    /// </summary>
    [Sample("weeklyPassInfo")]
    public static SceneObject Sample() => SampleOpening.Open(new NelvoPassInfoPopUp(), new ScreenArguments());

    public override void Activate(ScreenArguments? screenArguments)
    {
        base.Activate(screenArguments);
        PassSeen.Opened(Page);
    }

    public override void Deactivate(CloseScreenArguments closeScreenArguments)
    {
        base.Deactivate(closeScreenArguments);
        PassSeen.Closed(Page);
    }

    /// <summary>
    /// Reports the press, while Deactivate reports the closing itself, so the two are separate
    /// entries.
    /// </summary>
    protected override void Leave()
    {
        base.Leave();
        PassSeen.Pressed(Page, "close");
    }
}

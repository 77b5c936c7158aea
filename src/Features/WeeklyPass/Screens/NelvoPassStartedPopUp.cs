using Nelvora.Engine.Canvases;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Views;
using Nelvora.Game.Screens;
using Nelvora.Game.Screens.Samples;
using UI.PopUpNs;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Features.WeeklyPass.Screens;

/// <summary>A new week: whoever goes on takes part, and sees what there is.</summary>
public sealed class NelvoPassStartedPopUp : PopUp
{
    public const string ScreenName = "NelvoPassStartedPopUp";

    [Template(ScreenName)]
    public NelvoPassStartedPopUp() => Screen(
        BackGroundImage = Shade(),
        PopUpContainer = Popup("Weekly Pass", height: 1180, GoOn,
            Header(Sky, 480, Glow(640).At(0, 0), Icon("trophy", 330).At(0, 0), Twinkles(700, 340)),
            Label("A new week begins. Win levels and fill your pass!", LargeInk, 860, lines: 3).Top(560),
            Button("Let's go!", GoOn, Green, 600, 176).Bottom(70)))
        .With(this);

    [Sample("weeklyPassStart")]
    public static SceneObject Sample() => SampleOpening.Open(new NelvoPassStartedPopUp(), SampleWeek.At(cups: 0));

    public override string GetName() => ScreenName;

    private void GoOn()
    {
        NelvoPassScreens.Close(ScreenName);
        // A second tap meets a popup that is on its way out.
        if (_screenArguments is not NelvoPassScreenArguments shown)
            return;
        _screenArguments = null;
        JoinAndShow(shown).Forget();
    }

    private static async Task JoinAndShow(NelvoPassScreenArguments shown)
    {
        shown.Pass.Join();
        if (shown.Screens != null)
            await shown.Screens.OpenMain();
        shown.onCompleteAction?.Invoke();
    }
}

/// <summary>How the pass works. It also opens from the cups before a level.</summary>
public sealed class NelvoPassInfoPopUp : PopUp
{
    public const string ScreenName = "NelvoPassInfoPopUp";

    [Template(ScreenName)]
    public NelvoPassInfoPopUp() => Screen(
        BackGroundImage = Shade(),
        PopUpContainer = Popup("How it works", height: 1330, Leave,
            Explanation("trophy", "Each level that you win brings cups, the first try most").Top(120),
            Explanation("gift", "Cups fill steps, and each step brings a reward").Top(410),
            Explanation("chest", "After the last step they fill a bank with coins").Top(700),
            Button("OK", Leave, Green, 460, 150).Bottom(64)))
        .With(this);

    [Sample("weeklyPassInfo")]
    public static SceneObject Sample() => SampleOpening.Open(new NelvoPassInfoPopUp(), new ScreenArguments());

    public override string GetName() => ScreenName;

    private static void Leave() => NelvoPassScreens.Close(ScreenName);

    private static SceneObject Explanation(string picture, string words) =>
        Group(880, 260, Card(Sky, 230, 230, Icon(picture, 170).At(0, 0)).Left(10), Label(words, LargeInk, 580, align: -1, lines: 3).Right(10));
}

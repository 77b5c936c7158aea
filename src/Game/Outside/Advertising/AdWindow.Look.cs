/*
 * Builds what the advertisement window shows: a scene, a countdown bar, a cross, and two parts
 * that start hidden, the button for the end and the question about leaving. The constructor keeps
 * the pieces that the countdown changes later and wires the buttons to Close, Leave and Stay. The
 * network and the samples both come in through For.
 */
using Nelvora.Engine.Views;
using Quillfen.Nelvora.Localization;
using Quillfen.ScenarioEditor;
using UI;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Outside.Advertising;

public sealed partial class AdWindow
{
    private readonly LocalizedText _words;
    private readonly CommonSlicedFilledImage _progress;
    private readonly SceneObject _question;
    private readonly ScenarioBase _endScenario, _askScenario;

    private AdWindow(string scene, bool paysReward)
    {
        _paysReward = paysReward;
        // Assigned inside the tree below, because the two scenarios need these objects once the
        // screen is built.
        SceneObject take, panel;
        var bar = ProgressBar(800, 96, paysReward ? Orange : Blue);
        _progress = bar.stepProgressImage!;
        Screen(
            AdScenes.Show(scene),
            Group(800, 96, bar, _words = Label("", Number.At(50), 740)).Top(70, -80),
            PageCross(Leave),
            take = Button(paysReward ? "Take it" : "Play on", Close, width: 640).Bottom(150).SceneObject.Off(),
            _question = Group(0, 0, Shade(), panel = Notice("Leave already?", close: null, [Sad("bear")],
                Label("The prize comes when the time is up.", LargeInk, NoticeWords, lines: 2).Top(NoticeTop),
                Button("Keep watching", Stay, width: 720).Bottom(NoticeButton + 150),
                Button("Leave without it", Close, Grey, 560, 120).Bottom(NoticeButton))).Fill().Off())
            .With(this);
        _endScenario = [Pop(take)];
        // The countdown stands still while the question is active, so Stay only has to hide it.
        _askScenario = [Show(_question), Pop(panel)];
    }

    public static AdWindow For(string scene, bool paysReward) => new(scene, paysReward);

    [Sample]
    public static IEnumerable<Sample> All() =>
    [
        .. AdScenes.Names.Select(static scene => new Sample($"videoWindow.{scene}", () => For(scene, paysReward: true).SceneObject)),
        new("videoWindow.interstitial", static () => For(AdScenes.Names[0], paysReward: false).SceneObject),
        new("videoWindow.leaving", static () =>
        {
            var window = For(AdScenes.Names[1], paysReward: true);
            // Switched on directly, without the scenario, so that the sample shows the question at
            // once.
            window._question.Active = true;
            return window.SceneObject;
        }),
    ];
}

using Nelvora.Engine.Canvases;
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Views;
using Nelvora.Game.Screens;
using Nelvora.Game.Screens.Samples;
using Quillfen.ScenarioEditor;
using UI.PopUpNs;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Features.Masters.Screens;

/// <summary>Explains in a few pictures, one after the other.</summary>
public abstract class MastersInfoPopUp : PopUp
{
    private const float LineHeight = 250, UpperPart = 150, LowerPart = 280;

    private readonly string _name;
    private readonly ScenarioBase _lines;

    protected MastersInfoPopUp(string name, string title, params ReadOnlySpan<(string Icon, string Key)> lines)
    {
        _name = name;
        var panel = PopUpContainer = Popup(title, UpperPart + lines.Length * LineHeight + LowerPart, OnExitButtonDown, Button("OK", OnExitButtonDown, Green, 560, 170).Bottom(64));
        var steps = new List<BaseCommand>();
        foreach (var (index, (icon, key)) in lines.ToArray().Index())
        {
            var line = Group(860, LineHeight, Icon(icon, 190).Left(0), Label(key, Ink, 630, align: -1, lines: 3).Right(0)).Top(UpperPart + index * LineHeight);
            panel.Add(line);
            steps.AddRange([Show(line), Pop(line, 0.25f)]);
            steps.Insert(index, Hide(line));
        }
        Screen(BackGroundImage = Shade(), panel).With(this);
        _lines = [.. steps];
    }

    public override string GetName() => _name;

    public override void Activate(ScreenArguments? screenArguments)
    {
        base.Activate(screenArguments);
        _lines.ExecuteSafe();
    }

    private void OnExitButtonDown()
    {
        UIContainer.Instance?.screenManager?.CloseScreen(_name);
        _screenArguments?.onCompleteAction?.Invoke();
    }
}

/// <summary>What the masters are, and how their tables count.</summary>
[method: Template(NelvoMasterInfoPopUp.ScreenName)]
public sealed class NelvoMasterInfoPopUp() : MastersInfoPopUp(
    ScreenName, "Hole Master", ("star", "MASTERS_INFO_STARS"), ("trophy", "MASTERS_INFO_TABLE"), ("crown", "MASTERS_INFO_ROUNDS"))
{
    public const string ScreenName = "NelvoMasterInfoPopUp";

    [Sample("mastersInfo")] public static SceneObject Sample() => SampleOpening.Open(new NelvoMasterInfoPopUp(), new ScreenArguments());
}

/// <summary>How the league works.</summary>
[method: Template(NelvoMasterLeaderboardInfoPopUp.ScreenName)]
public sealed class NelvoMasterLeaderboardInfoPopUp() : MastersInfoPopUp(
    ScreenName, "League", ("crown", "MASTERS_LEAGUE_INFO_CROWNS"), ("coin", "MASTERS_LEAGUE_INFO_PRIZES"))
{
    public const string ScreenName = "NelvoMasterLeaderboardInfoPopUp";

    [Sample("leagueInfo")] public static SceneObject Sample() => SampleOpening.Open(new NelvoMasterLeaderboardInfoPopUp(), new ScreenArguments());
}

/// <summary>How gems grow.</summary>
[method: Template(NelvoMasterGemInfoPopUp.ScreenName)]
public sealed class NelvoMasterGemInfoPopUp() : MastersInfoPopUp(ScreenName, "Gem", ("gem", "MASTERS_GEM_INFO_GROWS"), ("gift", "MASTERS_GEM_INFO_PAYS"))
{
    public const string ScreenName = "NelvoMasterGemInfoPopUp";

    [Sample("gemInfo")] public static SceneObject Sample() => SampleOpening.Open(new NelvoMasterGemInfoPopUp(), new ScreenArguments());
}

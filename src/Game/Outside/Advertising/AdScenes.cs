using Nelvora.Game.Presentation.Theme;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Outside.Advertising;

/// <summary>What the advertisements of this machine show: tips, on the game's own boards, with a hole that is never full.</summary>
internal static class AdScenes
{
    /// <summary>The land must be higher than in the lobby, since the hole needs room on it.</summary>
    private const float Raised = 330;

    public static readonly string[] Names = ["garden", "beach", "toytown"];

    /// <summary>Any other name shows the first.</summary>
    public static SceneObject Show(string name) => name switch
    {
        "beach" => Place(IslandLook.Cove, "Small things first, then the big ones", name),
        "toytown" => Place(IslandLook.Playground, "Everything you swallow makes the hole wider", name),
        _ => Place(IslandLook.Garden, "What fits, falls in", Names[0]),
    };

    private static SceneObject Place(IslandLook look, string words, string board) =>
        Group(
            0, 0, AreaSky(look, Raised), HungryHole.On(board).At(0, -245), Ribbon("Tip", 620).At(0, 710),
            Label(words, Words.At(64).InTheOpen(), 960, lines: 2).At(0, 440)).Fill();
}

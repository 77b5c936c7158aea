using Nelvora.Engine.Canvases;
using Nelvora.Engine.Scenes;
using Nelvora.Game.Presentation.Theme;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Outside.Advertising;

/// <summary>What the advertisements of this machine show: the game's own places, and a hole that is never full.</summary>
internal static class AdScenes
{
    public static readonly string[] Names = ["garden", "beach", "toytown"];

    /// <summary>Any other name shows the first.</summary>
    public static SceneObject Show(string name) => name switch
    {
        "beach" => Place(DaySky(), IslandLook.Beach, "Small things first, then the big ones", "ball", "frog", "duck", "penguin", "pumpkin", "gem"),
        "toytown" => Place(NightSky(), IslandLook.ToyTown, "Everything you swallow makes the hole wider", "rocket", "bear", "book", "bunny", "ball", "puzzle"),
        _ => Place(DaySky(), IslandLook.Garden, "What fits, falls in", "donut", "duck", "apple", "bell", "bag", "gift"),
    };

    private static SceneObject Place(SceneObject sky, IslandLook look, string words, params ReadOnlySpan<string> things)
    {
        var island = FloatingIsland(look);
        island.Add(Group(0, 0, FallingThings.Of(things)).At(0, Island.HoleHeight));
        return Group(0, 0, sky, GameName(960).At(0, 640), island.At(0, 60), Label(words, Words.At(64).InTheOpen(), 960, lines: 2).At(0, -560)).Fill();
    }
}

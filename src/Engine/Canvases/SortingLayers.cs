/*
 * Turns a layer's name into its position in Names, where a higher index lies further in front.
 */
namespace Nelvora.Engine.Canvases;

/// <summary>The names of the drawing layers, from back to front.</summary>
public static class SortingLayers
{
    public const string Default = "Default", ScreenSpaceUI = "ScreenSpaceUI", PopupsContainer = "PopupsContainer", Rewards = "Rewards",
        Tutorial = "Tutorial", WeakConnectionPopup = "WeakConnectionPopup", Curtain = "Curtain";

    /// <summary>
    /// Order decides the index: inserting a name shifts all after it, and IndexOf throws for a name
    /// not listed here.
    /// </summary>
    private static readonly string[] Names =
        [Default, ScreenSpaceUI, PopupsContainer, Rewards, Tutorial, WeakConnectionPopup, Curtain];

    public static int IndexOf(string name)
    {
        var index = Array.IndexOf(Names, name);
        return index >= 0 ? index : throw new ArgumentException($"there is no sorting layer \"{name}\"; there are {string.Join(", ", Names)}");
    }
}

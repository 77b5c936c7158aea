namespace Nelvora.Features.SaveThePiggy.Flatland;

/// <summary>The kinds of bodies, used in searches and to decide which bodies collide.</summary>
[Flags]
public enum FlatLayers
{
    Ordinary = 1,

    /// <summary>No line can be drawn through it.</summary>
    DrawBlocker = 2,
    Attacker = 4,
}

/// <summary>The tags of scene objects that mean something here.</summary>
public static class FlatTags
{
    public const string Player = "Player", Blocker = "Blocker", Hazard = "Hazard";
}

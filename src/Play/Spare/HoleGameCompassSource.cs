namespace Modules.HoleGame.Runtime.View;

/// <summary>Who asked for a pointer.</summary>
public enum HoleGameCompassSource { Booster, External }

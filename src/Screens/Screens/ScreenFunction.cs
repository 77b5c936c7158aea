namespace Nelvora.Game.Screens;

/// <summary>Behaviour that the registry gives to a screen by its class name.</summary>
public abstract class ScreenFunction;

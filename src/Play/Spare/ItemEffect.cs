namespace Nelvora.Game.HoleGame.Catalogue;

/// <summary>An effect of an item, by its name.</summary>
public sealed record ItemEffect(string EffectId, ItemEffectView View);

/// <summary>Shows such an effect.</summary>
public abstract class ItemEffectView : Engine.Scenes.Component;

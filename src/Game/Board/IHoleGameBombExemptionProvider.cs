namespace Modules.HoleGame.Runtime.Controllers;

/// <summary>Grenades explode by themselves: only near the hole does that cost the level.</summary>
public interface IHoleGameBombExemptionProvider
{
    /// <summary>The grenade with this index has exploded; true when the hole was in its reach.</summary>
    void RegisterGrenadeConsume(int itemIndex, bool isTimerExpiredGrenade);
    bool IsExplodedByGrenade();
    string? GetGrenadeExplodeReason();
}

namespace Nelvora.Game.LevelScreens;

/// <summary>Asks a player who has lost whether to give up. Nobody asks yet: the caller shows its older screen.</summary>
public sealed class TriggerAreYouSurePopupCommand
{
    public bool TryShowPopup(AreYouSureReason reason) => false;
}

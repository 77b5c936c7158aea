using Nelvora.Game.Lobby.Menu;

namespace Nelvora.Game.Screens;

/// <summary>The strip with coins and lives at the top: one for the whole game, shown by whichever screen is in front.</summary>
public interface ICurrencyPanel
{
    SceneObject SceneObject { get; }

    /// <summary>Some screen shows it.</summary>
    bool isEnabled { get; }
    CurrencyPanelVisibility CurrencyPanelVisibility { get; set; }

    /// <summary>From now on, the strip disappears together with pages that don't show it.</summary>
    void Initialize(MenuManager menu);
    void ActivateCurrencyContainer();
    void ActivateLayout();
    void MakeInteractable();
    void MakeNotInteractable();

    /// <summary>The target of flying coins. Also valid while the strip is hidden.</summary>
    Vector3 GetCoinPosition();
    Vector3 GetHeartPosition();
}

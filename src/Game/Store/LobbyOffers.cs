using Nelvora.Game.Lobby;
using Nelvora.Core.Signals;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Scenes;

namespace Nelvora.Game.Store;

/// <summary>The jar's button in the lobby. Without a store nobody can buy it, and it stays away.</summary>
public sealed class LobbyScreenPiggyBank : Component
{
    public LobbyScreenPiggyBank() => new SceneObject("piggy bank", new RectTransform()).With(this);

    public void Initialize(bool isActive, bool isFull, int currentAmount) => SceneObject.Active = false;
}

/// <summary>Offers to end the advertisements. Without a store it stays away.</summary>
public sealed class NoAdsPurchaseButton : Component
{
    public NoAdsPurchaseButton() => new SceneObject("no ads", new RectTransform()).With(this);

    public void Initialize()
    {
        SceneObject.Active = false;
        SignalBus.Get<LegacyIconStateChangedSignal>().Invoke();
    }
}

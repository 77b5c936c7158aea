using Modules.InApp.Scripts;
using Nelvora.Engine.Scenes;

namespace Nelvora.Game.Store;

/// <summary>The special offer of the moment, as a tile that sells it.</summary>
public sealed record StoreOfferTile(SceneObject Tile, InAppModel Product);

/// <summary>Lets screens outside the store offer something.</summary>
public interface IStoreOfferBanner
{
    /// <summary>Nothing when there is no special offer.</summary>
    /// <param name="onClicked">The player wants it.</param>
    /// <param name="onBought">The player has it; by now there may be another one.</param>
    StoreOfferTile? Create(OpenStoreReason reason, Action onClicked, Action onBought);
}

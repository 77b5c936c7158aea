using Nelvora.Engine.Scenes;

namespace Nelvora.Game.Store;

/// <summary>A feature that sells something of its own: it stands above all that the store has.</summary>
public interface IStoreBanner
{
    /// <summary>Makes a row as wide as a shelf. Returns nothing while there is nothing to sell.</summary>
    SceneObject? Create(OpenStoreReason reason);

    /// <summary>The pack that is sold now, if reports should list it among the store's packs.</summary>
    string? PackOnSale => null;
}

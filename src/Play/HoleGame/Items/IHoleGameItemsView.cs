using Modules.HoleGame.Runtime.Data;
using Modules.HoleGame.Runtime.Recovery.Data;
using Nelvora.Engine;
using Nelvora.Engine.Boards;
using Nelvora.Game.HoleGame.Catalogue;
using Nelvora.Game.HoleGame.Items;

namespace Modules.HoleGame.Runtime.View;

/// <summary>All items on the board, by their index in the level's state. An unknown index does nothing.</summary>
public interface IHoleGameItemsView
{
    /// <summary>Called when the floor and the hole are there.</summary>
    void StartLevel(HoleGameLevelState levelState, IHoleGameConfiguration configuration, BoardCamera worldCamera);
    void UnloadLevel();
    HoleGameItemView AddDynamicItem(HoleGameLevelItemState itemState);
    void ActivatePhysics(int dataIndex);

    /// <summary>Null while the item is out of sight.</summary>
    HoleGameItemView? GetSpawnedItem(int dataIndex);

    /// <summary>Throws for an index that doesn't exist: ask <see cref="HasItem"/> first.</summary>
    Vector3 GetItemPosition(int dataIndex);
    bool HasItem(int dataIndex);

    /// <summary>Throws for an index that doesn't exist.</summary>
    Bounds GetItemBounds(int dataIndex);

    /// <summary>Throws for an index that doesn't exist.</summary>
    Vector3 GetItemCenterByIndex(int dataIndex);
    bool HasCulledItemInSphere(Vector3 center, float radius);

    /// <summary>Each call fills the same list again.</summary>
    List<HoleGameRecoveryLevelLayoutElement> GetItemsRecoveryData();
    void SetItemBlockerDependencyGroupId(int dataIndex, int groupId);
    void SetItemOnMovingPlatform(int dataIndex, bool isOn);
    void SetItemOnConveyorBelt(int dataIndex, bool isOn);
    void SetItemOnCarrier(int dataIndex, bool isOn, int carrierDataIndex);
    void ClearItemFromCarrier(int dataIndex);
    void SetItemFlightExempt(int dataIndex, bool exempt);
    void ConsumeItemManually(int dataIndex);

    /// <summary>Takes an item off the board without its being swallowed.</summary>
    void RemoveDynamicItem(int dataIndex);
    void ConsumeNearbyItemsAutomatically(string itemId, float radiusMultiplier);
    void ForceUpdateCullingJob();
}

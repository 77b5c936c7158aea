/*
 * Stores what the player already knows about one event: its id, the partners seen, those known to
 * have left, and whether its completion was reported. InvitePartnerProvider resets it when an
 * event with another id is registered, and InvitePartnerPopupView reads and fills it so that its
 * signals aren't repeated. Changes made through the model are followed by Save, so callers needn't
 * save themselves.
 */
using Core.Data.Runtime;

namespace Quillfen.Nelvora.InvitePartner.Runtime;

/// <summary>The partners of one event that the player has already seen.</summary>
public sealed class InvitePartnerData
{
    public string? RegisteredEventId;
    public bool IsEventCompletedSend;
    public List<string> SeenPartnerIds = [];

    /// <summary>Partners who have left the game, once the player knows about it.</summary>
    public List<string> RemovedPartnerIds = [];
}

public sealed class InvitePartnerDataModel(IDataModelDirtyObserver dataModelDirtyObserver, IFileSystem fileSystem, ILogger logger)
    : DataModel<InvitePartnerData>(dataModelDirtyObserver, fileSystem, logger, "InvitePartnerDataModel")
{
    public string? RegisteredEventId
    {
        get => Data.RegisteredEventId;
        set
        {
            Data.RegisteredEventId = value;
            Save();
        }
    }

    public bool IsEventCompletedSend
    {
        get => Data.IsEventCompletedSend;
        set
        {
            Data.IsEventCompletedSend = value;
            Save();
        }
    }

    public bool IsPartnerSeen(string? groupId) => Data.SeenPartnerIds.Contains(groupId!);
    public bool IsRemovedPartnerSeen(string? groupId) => Data.RemovedPartnerIds.Contains(groupId!);
    public void AddSeenPartnerId(string partnerId) => Add(Data.SeenPartnerIds, partnerId);
    public void AddRemovedPartnerId(string partnerId) => Add(Data.RemovedPartnerIds, partnerId);

    /// <summary>
    /// Swaps in a new object, so both lists and the completion flag start afresh. The new event's
    /// id must be set afterwards, since this would overwrite it.
    /// </summary>
    public void Reset()
    {
        Data = new InvitePartnerData { RegisteredEventId = "" };
        Save();
    }

    private void Add(List<string> ids, string id)
    {
        // A known id adds no duplicate and causes no save.
        if (ids.Contains(id))
            return;
        ids.Add(id);
        Save();
    }
}

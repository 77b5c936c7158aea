/*
 * Keeps one NelvoPassModel per id, with its purchase, its time to live and its perks. Reads go
 * through Read, which never creates an entry; setters go through Change, which creates a missing
 * one; RemoveEvent and ClearExpiredData go through Remove. Change and Remove save, and only then
 * do the events tell listeners which perks came or went.
 */
using Core.Data.Runtime;
using Newtonsoft.Json;
using Quillfen.Nelvora.Common.Common.Service;
using Quillfen.Nelvora.NelvoPassV2.Runtime;
using Quillfen.Nelvora.Perks.Runtime;

namespace Quillfen.Nelvora.NelvoPassV2.Data;

public sealed class NelvoPassModel
{
    [JsonProperty("purchased")] public bool Purchased { get; set; }

    /// <summary>True if the player has the rewards that come with the purchase.</summary>
    [JsonProperty("firstMissionRewardsClaimed")] public bool FirstMissionRewardsClaimed { get; set; }

    /// <summary>The golden road is still to be opened before the player's eyes. Forgotten with the run.</summary>
    [JsonIgnore] public bool EligibleForPurchaseAnimation { get; set; }

    /// <summary>When the server's time has passed it, the entry is deleted.</summary>
    [JsonProperty("ttl")] public long Ttl { get; set; }
    [JsonProperty("perks", NullValueHandling = NullValueHandling.Ignore)] public List<string>? Perks { get; set; } = [];

    /// <summary>
    /// A deep copy: the perks get a list of their own, so changing one model leaves the other
    /// alone. A new property has to be added here too, or copies lose it.
    /// </summary>
    public NelvoPassModel Clone() => new()
    {
        Purchased = Purchased,
        FirstMissionRewardsClaimed = FirstMissionRewardsClaimed,
        EligibleForPurchaseAnimation = EligibleForPurchaseAnimation,
        Ttl = Ttl,
        Perks = [.. Perks ?? []],
    };
}

public sealed class NelvoPassesDataModel
{
    /// <summary>By event. Perks are stored by season.</summary>
    [JsonProperty("currentPasses", NullValueHandling = NullValueHandling.Ignore)]
    public Dictionary<string, NelvoPassModel>? CurrentPasses { get; set; } = [];
}

/// <summary>The player's purchases and perks of each pass.</summary>
public sealed class NelvoPassBalanceData(IDataModelDirtyObserver dataModelDirtyObserver, IFileSystem fileSystem, ILogger logger)
    : PurseDataModel<NelvoPassesDataModel>(dataModelDirtyObserver, fileSystem, logger, nameof(NelvoPassBalanceData)),
    INelvoPassBalanceDataProvider, IPerksDataModel, IExpiredData
{
    public event Action<List<string>>? PerksAdded, PerksRemoved;

    private Dictionary<string, NelvoPassModel> Passes => Data.CurrentPasses ??= [];

    public bool TryGetPurchased(string eventId, out bool purchased) => Read(eventId, static pass => pass.Purchased, otherwise: false, out purchased);
    /// <summary>
    /// A stored pass gives its own list, so edits there change the data without a save or an event.
    /// An unknown id gives a new empty list that belongs to no pass.
    /// </summary>
    public bool TryGetPerks(string eventId, out List<string> perks) => Read(eventId, static pass => pass.Perks ??= [], [], out perks);
    public bool TryGetTtl(string eventId, out long ttl) => Read(eventId, static pass => pass.Ttl, 0, out ttl);
    public bool TryGetFirstRewardsClaimed(string eventId, out bool claimed) =>
        Read(eventId, static pass => pass.FirstMissionRewardsClaimed, otherwise: false, out claimed);
    public bool TryGetEligibleForPurchaseAnimation(string eventId, out bool eligible) =>
        Read(eventId, static pass => pass.EligibleForPurchaseAnimation, otherwise: false, out eligible);

    public void SetPurchased(string eventId, bool purchased) => Change(eventId, pass => pass.Purchased = purchased);
    public void SetTtl(string eventId, long ttl) => Change(eventId, pass => pass.Ttl = ttl);
    public void SetFirstRewardsClaimed(string eventId, bool claimed) => Change(eventId, pass => pass.FirstMissionRewardsClaimed = claimed);
    public void SetEligibleForPurchaseAnimation(string eventId, bool eligible) =>
        Change(eventId, pass => pass.EligibleForPurchaseAnimation = eligible);

    public void SetPerks(string eventId, List<string> perks)
    {
        List<string> added = [];
        // FindAll finishes before AddRange changes the list. With a and b stored, and b and c
        // given, only c is added and announced. Stored perks that aren't given stay.
        Change(eventId, pass => (pass.Perks ??= []).AddRange(added = perks.FindAll(perk => !pass.Perks.Contains(perk))));
        // Fires even with an empty list, when nothing was new; PerksRemoved does not.
        PerksAdded?.Invoke(added);
    }

    public void RemoveEvent(string eventId)
    {
        // Remove looks up each id directly and would throw for an unknown one.
        if (Passes.ContainsKey(eventId))
            Remove([eventId]);
    }

    /// <summary>Perks count as long as the pass is kept, even after its end.</summary>
    public bool IsPerkActive(string perkName) => Passes.Values.Any(pass => pass.Perks?.Contains(perkName) == true);

    /// <summary>
    /// The ids are collected before any entry is removed. A time of 1000 still holds at 1000 and is
    /// over at 1001.
    /// </summary>
    public void ClearExpiredData(long currentTime) => Remove([.. Passes.Where(pass => pass.Value.Ttl < currentTime).Select(static pass => pass.Key)]);

    private bool Read<T>(string eventId, Func<NelvoPassModel, T> read, T otherwise, out T value)
    {
        var pass = Passes.GetValueOrDefault(eventId);
        value = pass == null ? otherwise : read(pass);
        return pass != null;
    }

    /// <summary>
    /// A new entry starts with a Ttl of 0, so the next ClearExpiredData deletes it unless SetTtl is
    /// called as well.
    /// </summary>
    private void Change(string eventId, Action<NelvoPassModel> change)
    {
        if (!Passes.TryGetValue(eventId, out var pass))
            Passes.Add(eventId, pass = new NelvoPassModel());
        change(pass);
        Save();
    }

    private void Remove(List<string> ids)
    {
        // Read before the entries go, since PerksRemoved needs the perks afterwards.
        var lost = ids.SelectMany(id => Passes[id].Perks ?? []).ToList();
        ids.ForEach(id => Passes.Remove(id));
        Save();
        if (lost.Count > 0)
            PerksRemoved?.Invoke(lost);
    }
}

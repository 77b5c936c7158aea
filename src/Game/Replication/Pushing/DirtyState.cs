using Newtonsoft.Json.Linq;

namespace Quillfen.Nelvora.States.StateReplicateStrategy;

/// <summary>A namespace whose models were saved, as it was when a pass began.</summary>
internal sealed record DirtyState(string Name, int Version, object Record, ulong? LastHash)
{
    public ulong Hash { get; private set; }

    /// <summary>Nothing when the content is still what was last sent.</summary>
    public JObject? Json { get; private set; }

    /// <summary>On any thread: the record is nobody else's.</summary>
    public void Compare(StateHashCalculator calculator)
    {
        StateSerialisationUtility.RemoveVersionFromState(Record);
        Hash = calculator.CalculateHash(Record);
        if (Hash == LastHash)
            return;
        Json = JObject.FromObject(Record, StateSerialisationUtility.JsonSerializer);
        StateSerialisationUtility.SetVersionToJToken(Json, Version);
    }
}

using Newtonsoft.Json.Linq;

namespace Quillfen.Nelvora.States.StateReplicateStrategy;

/// <summary>A namespace whose models were saved, as it was when a pass began.</summary>
internal sealed record DirtyState(string Name, int Version, object Record, ulong? LastHash)
{
    public ulong Hash { get; private set; }

    /// <summary>Null when the content is the same as what was last sent.</summary>
    public JObject? Json { get; private set; }

    /// <summary>May run on any thread, since nothing else uses the record.</summary>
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

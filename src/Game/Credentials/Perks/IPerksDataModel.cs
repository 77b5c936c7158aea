namespace Quillfen.Nelvora.Perks.Runtime;

/// <summary>Knows perks by the names that the backend gives them.</summary>
public interface IPerksDataModel
{
    event Action<List<string>>? PerksAdded;
    event Action<List<string>>? PerksRemoved;
    bool IsPerkActive(string perkName);
}

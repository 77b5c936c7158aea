using Newtonsoft.Json;

namespace Quillfen.Nelvora.States;

/// <summary>What some models held, to be put back when a change of them fails half-way.</summary>
internal sealed class ModelSnapshot(IDataModelProvider provider, IEnumerable<Type> types)
{
    private static readonly JsonSerializerSettings Whole = new() { ObjectCreationHandling = ObjectCreationHandling.Replace };

    private readonly List<(object Model, string Text)> _models =
        [.. types.Select(provider.Get).OfType<object>().Select(model => (model, JsonConvert.SerializeObject(model, Whole)))];

    public void PutBack()
    {
        foreach (var (model, text) in _models)
            JsonConvert.PopulateObject(text, model, Whole);
    }
}

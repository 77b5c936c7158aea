/*
 * Converts the device's record of seen tutorials to the state kept at the backend, and back again.
 */
using Quillfen.Nelvora.States;

namespace Quillfen.Nelvora.Tutorial;

/// <summary>Keeps the seen tutorials at the backend. Those that it doesn't know haven't been seen.</summary>
public sealed class TutorialsState : StateServiceBase<TutorialsStateData>
{
    public TutorialsState(ILogger logger) : base(logger) => DataModelScope = [typeof(TutorialsData)];

    public override string Domain => "tutorials";
    public override bool IsMigratedFromLegacy => false;

    /// <summary>
    /// Features whose record is null are left out, so they come back as unknown rather than as
    /// unseen entries.
    /// </summary>
    protected override TutorialsStateData SerializeInternal(IDataModelProvider provider) => new()
    {
        Tutorials = provider.Get<TutorialsData>()!.Tutorials.Where(static tutorial => tutorial.Value != null).ToDictionary(
            static tutorial => tutorial.Key, static tutorial => new States.TutorialData(tutorial.Value!.SeenFtue, new(tutorial.Value.Meta))),
    };

    /// <summary>
    /// Replaces the whole dictionary instead of merging: a feature that only the device knew is
    /// gone afterwards. Missing marks become an empty set.
    /// </summary>
    protected override void Deserialize(TutorialsStateData data, IDataModelProvider provider) =>
        provider.Get<TutorialsData>()!.Tutorials = data.Tutorials!.ToDictionary(
            static tutorial => tutorial.Key,
            static tutorial => (TutorialData?)new TutorialData(tutorial.Value.SeenFtue, new(tutorial.Value.Meta ?? [])));
}

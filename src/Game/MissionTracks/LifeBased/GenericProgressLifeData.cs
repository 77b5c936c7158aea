using Newtonsoft.Json.Linq;

namespace Quillfen.Nelvora.GenericProgress.Runtime;

/// <summary>The lives in a track's state: each lost level takes one, and without any the player falls back to the last checkpoint.</summary>
public sealed record GenericProgressLifeData(int LifeItem)
{
    /// <summary>Returns null for a track without lives.</summary>
    public static GenericProgressLifeData? Of(GenericProgressStateData? state) =>
        state?.Extension is JObject extension ? new((int?)extension["lifeItem"] ?? 0) : null;

    internal static int MostOf(GenericProgressConfig config) => (int?)(config.Extension as JObject)?["maxLife"] ?? 0;
}

/// <summary>The steps that only tracks with lives have.</summary>
public abstract partial class GenericProgressConvertorBase
{
    protected readonly int startLifeCount = GenericProgressLifeData.Of(data.First)?.LifeItem ?? 0,
        endLifeCount = GenericProgressLifeData.Of(data.Last)?.LifeItem ?? 0;

    /// <summary>True if nothing can be lost where the player is now.</summary>
    protected bool isOnCheckpoint => GenericProgressUtility.IsCurrentProgressOnCheckpoint(config, last);

    protected void AddIdleLifeComponent(int life) =>
        Add(GetIdleRewardIndicationComponent(), GetIdleMissionBarComponent(), new GenericProgressIdleLifeComponentData { Life = life }, IdleInfo);

    protected void AddLifeLoss(int from, int to) => Add(new GenericProgressDecreaseLifeComponentData { FromLife = from, ToLife = to });
    protected void AddLifeGain(int from, int to) => Add(new GenericProgressIncreaseLifeComponentData { FromLife = from, Life = to });
    protected void AddLifeGainInAir(int from, int to) => Add(new GenericProgressIncreaseLifeInAirComponentData { FromLife = from, Life = to });
}

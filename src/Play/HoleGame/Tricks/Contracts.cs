using Modules.ContentBlocks.Runtime;
using Nelvora.Game.HoleGame.Catalogue;

namespace Nelvora.Game.HoleGame.Tricks
{
    /// <summary>Effects of swallowed power items, with the seconds that they have left.</summary>
    public interface IHoleGamePowersItemsController
    {
        Dictionary<HoleGameItemPowerType, float> GetActivePowers { get; }

        /// <summary>The duration of each effect in this level.</summary>
        Dictionary<HoleGameItemPowerType, float> PowersDurationConfig { get; }
        T GetPowerValue<T>(string key, T defaultValue);
    }
}

namespace Modules.HoleGame.Runtime.Controllers
{
    /// <summary>Items that throw others, by index.</summary>
    public interface IHoleGameProducerController
    {
        Dictionary<int, float> ActiveProducers { get; }
        Dictionary<int, ProducerItemState> ProducersState { get; }
        void RestoreProducerState(Dictionary<int, float> activeProducers);
    }

    public sealed class ProducerItemState
    {
        public string? ItemId;
        public List<string>? ProducedItemIds;

        /// <summary>Seconds since its last throw.</summary>
        public float ElapsedTime;

        /// <summary>Without rules it never throws.</summary>
        public ProducerDynamicItemsRules? Rules;
        public bool IsActive;
    }
}

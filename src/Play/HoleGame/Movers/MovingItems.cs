using Nelvora.Core.StartUp;
using Nelvora.Engine.Physics;
using Nelvora.Game.HoleGame.Items;
using Nelvora.Game.HoleGame.Settings;
using Newtonsoft.Json.Linq;

namespace Nelvora.Game.HoleGame.Movers;

/// <summary>What the commands of moving items have in common.</summary>
internal static class MovingItems
{
    public static PhysicsWorld World => GameHost.Current.Part<PhysicsWorld>();
    public static BlockerSettingsConfig? Settings => ServiceLocator.Get<IHoleGameConfigService>()?.BlockerSettings;

    public static void Play(HoleGameItemView itemView, string scenarioKey) => itemView.PlayScenarioAsync(scenarioKey).Forget();

    /// <summary>Returns the item's own number times the one for all, unless the settings name one just for it.</summary>
    public static float Tuned(float own, JObject? numbers, string multiplierKey, string overrideKey)
    {
        if (overrideKey.Length > 0 && numbers?[overrideKey] is { } exact)
            return (float?)exact ?? 1;
        return own * ((float?)numbers?[multiplierKey] ?? 1);
    }
}

/*
 * Finds factories by type, with null for an unknown one; the Get with two types calls Add before
 * it reads the entry.
 */
namespace Nelvora.Core.StartUp;

public static partial class FactoryLocator
{
    public static T? Get<T>() where T : class => (T?)Factories.GetValueOrDefault(typeof(T));

    public static TInterface Get<TInterface, TClass>() where TInterface : class where TClass : TInterface, new()
    {
        Add<TInterface, TClass>();
        return (TInterface)Factories[typeof(TInterface)]!;
    }

    public static bool Remove<T>() => Factories.Remove(typeof(T));
}

using System.Reflection;

namespace Nelvora.Engine.Views;

internal static class Foundations
{
    /// <summary>Those of the same house that an assembly stands on: whoever shows its screens needs their templates too.</summary>
    public static IEnumerable<Assembly> Of(Assembly assembly)
    {
        var house = HouseOf(assembly.GetName());
        return assembly.GetReferencedAssemblies().Where(name => HouseOf(name) == house).Select(Assembly.Load);
    }

    private static string HouseOf(AssemblyName name) => name.Name!.Split('.')[0];
}

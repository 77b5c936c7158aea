using System.Reflection;

namespace Nelvora.Engine.Views;

internal static class Foundations
{
    /// <summary>The assemblies of this game that an assembly refers to: showing its screens needs their templates, too.</summary>
    public static IEnumerable<Assembly> Of(Assembly assembly)
    {
        var house = HouseOf(assembly.GetName());
        return assembly.GetReferencedAssemblies().Where(name => HouseOf(name) == house).Select(Assembly.Load);
    }

    private static string HouseOf(AssemblyName name) => name.Name!.Split('.')[0];
}

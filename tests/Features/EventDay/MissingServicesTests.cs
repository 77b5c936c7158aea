using System.Reflection;
using Data.DataBaseNS;
using Nelvora.Core.StartUp;

namespace Nelvora.Features.Tests.EventDay;

public sealed class MissingServicesTests
{
    private const BindingFlags All = BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Instance | BindingFlags.DeclaredOnly;

    /// <summary>
    /// A class that can do without a service doesn't notice when its binding is forgotten. Only what another feature binds may be missing, since the
    /// game also runs without that feature.
    /// </summary>
    [Fact]
    public void WhatTheGameAlwaysHasIsNeverOptional()
    {
        using var game = new WholeGame(static () => PlayerData.Progress = 1);
        game.OpenLobby();
        var services = NelvoApplication.RootContainer;
        var types = Directory.GetFiles(AppContext.BaseDirectory, "Nelvora.*.dll")
            .Select(Assembly.LoadFrom)
            .Where(static part => part != typeof(WholeGame).Assembly && part != typeof(MissingServicesTests).Assembly)
            .SelectMany(static part => part.GetTypes())
            .ToArray();
        var ofFeatures = types.Where(static type => type.Assembly.GetName().Name!.StartsWith("Nelvora.Features.", StringComparison.Ordinal))
            .SelectMany(static type => type.GetInterfaces().Append(type), static (type, service) => (service, type.Assembly))
            .ToLookup(static one => one.service, static one => one.Assembly);
        var wanted = types
            .SelectMany(static type => type.GetMethods(All).Concat<MethodBase>(type.GetConstructors(All)))
            .Where(static method => method.IsConstructor || method.IsDefined(typeof(InjectAttribute)))
            .SelectMany(static method => method.GetParameters())
            .Where(static parameter => !parameter.ParameterType.IsValueType)
            .ToLookup(static parameter => parameter.HasDefaultValue);
        var optional = wanted[true].Where(parameter =>
            parameter.DefaultValue == null
            && ofFeatures[parameter.ParameterType].All(feature => feature == parameter.Member.Module.Assembly)
            && services.IsBound(parameter.ParameterType));
        AssertNone(optional, "The game always has these services, so they can be required");
        // The gallery shows views of the board without these. There, nobody would notice that the game has forgotten to bind one.
        var missing = wanted[false].Where(parameter =>
            parameter.Member is MethodInfo && IsNullable(parameter) && !services.IsBound(parameter.ParameterType));
        AssertNone(missing, "The game must bind these services, since only the gallery can do without them");
    }

    private static bool IsNullable(ParameterInfo parameter) =>
        new NullabilityInfoContext().Create(parameter).WriteState == NullabilityState.Nullable;

    private static void AssertNone(IEnumerable<ParameterInfo> parameters, string message)
    {
        var found = parameters.Select(static one => $"{one.Member.DeclaringType!.FullName}: {one.ParameterType.Name} {one.Name}").ToList();
        Assert.True(found.Count == 0, $"{message}:\n{string.Join("\n", found)}");
    }
}

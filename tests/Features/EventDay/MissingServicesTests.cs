/*
 * Compares the services that classes can do without to those bound in a running game. It loads the
 * Nelvora assemblies beside the tests, gathers the parameters of constructors and injected methods
 * that accept null, and splits them by whether another feature has a type for the service. Those
 * without one must not be bound, as they could be required; those with one must be bound.
 */
using System.Reflection;
using Data.DataBaseNS;
using Nelvora.Core.StartUp;

namespace Nelvora.Features.Tests.EventDay;

public sealed class MissingServicesTests
{
    /// <summary>
    /// DeclaredOnly keeps an inherited method from being reported again for each derived class.
    /// </summary>
    private const BindingFlags All = BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Instance | BindingFlags.DeclaredOnly;

    /// <summary>
    /// A class that can do without a service doesn't notice when its binding is forgotten. Only what another feature binds may be missing, since the
    /// game also runs without that feature.
    /// </summary>
    [Fact]
    public void WhatTheGameAlwaysHasIsNeverOptional()
    {
        // The lobby is opened before the container is asked, so that the bindings of a started
        // game are compared.
        using var game = new WholeGame(static () => PlayerData.Progress = 1);
        game.OpenLobby();
        var services = NelvoApplication.RootContainer;
        var types = Directory.GetFiles(AppContext.BaseDirectory, "Nelvora.*.dll")
            .Select(Assembly.LoadFrom)
            .Where(static part => part != typeof(WholeGame).Assembly && part != typeof(MissingServicesTests).Assembly)
            .SelectMany(static part => part.GetTypes())
            .ToArray();
        // Maps each feature type, and each interface it implements, to the assemblies it comes
        // from.
        var ofFeatures = types.Where(static type => type.Assembly.GetName().Name!.StartsWith("Nelvora.Features.", StringComparison.Ordinal))
            .SelectMany(static type => type.GetInterfaces().Append(type), static (type, service) => (service, type.Assembly))
            .ToLookup(static one => one.service, static one => one.Assembly);
        // The key is true if a feature other than the parameter's own assembly offers the service.
        // A feature's own services therefore count as always there. A key without entries gives an
        // empty sequence.
        var optional = types
            .SelectMany(static type => type.GetMethods(All).Concat<MethodBase>(type.GetConstructors(All)))
            .Where(static method => method.IsConstructor || method.IsDefined(typeof(InjectAttribute)))
            .SelectMany(static method => method.GetParameters())
            .Where(MayBeMissing)
            .ToLookup(parameter => ofFeatures[ServiceOf(parameter)].Any(feature => feature != parameter.Member.Module.Assembly));
        AssertNone(
            optional[false].Where(parameter => services.IsBound(ServiceOf(parameter))),
            "The game always has these services, so they can be required");
        AssertNone(
            optional[true].Where(parameter => IsMade(parameter.Member) && !services.IsBound(ServiceOf(parameter))),
            "A feature must bind these services, or nobody notices that they are missing");

        // A constructor matters only if its class, or an interface of it, is bound. Injected
        // methods are always checked.
        bool IsMade(MemberInfo member) =>
            member is MethodInfo || member.DeclaringType!.GetInterfaces().Append(member.DeclaringType).Any(type => services.IsBound(type));
    }

    /// <summary>
    /// A default value decides if there is one, and only null counts. Without a default, a nullable
    /// type counts for methods alone, so a constructor's "IService? service" is left out.
    /// </summary>
    private static bool MayBeMissing(ParameterInfo parameter) =>
        !parameter.ParameterType.IsValueType
        && (parameter.HasDefaultValue ? parameter.DefaultValue == null : parameter.Member is MethodInfo && IsNullable(parameter));

    /// <summary>A service that is only made when it is first used is a service, too.</summary>
    private static Type ServiceOf(ParameterInfo parameter) =>
        parameter.ParameterType is { IsConstructedGenericType: true } type && type.GetGenericTypeDefinition() == typeof(Lazy<>)
            ? type.GetGenericArguments()[0]
            : parameter.ParameterType;

    /// <summary>
    /// WriteState tells whether a caller may pass null, which reflection on the type alone can't
    /// show for reference types.
    /// </summary>
    private static bool IsNullable(ParameterInfo parameter) =>
        new NullabilityInfoContext().Create(parameter).WriteState == NullabilityState.Nullable;

    private static void AssertNone(IEnumerable<ParameterInfo> parameters, string message)
    {
        // All finds are gathered before the assertion, so one run names every parameter to change.
        var found = parameters.Select(static one => $"{one.Member.DeclaringType!.FullName}: {one.ParameterType.Name} {one.Name}").ToList();
        Assert.True(found.Count == 0, $"{message}:\n{string.Join("\n", found)}");
    }
}

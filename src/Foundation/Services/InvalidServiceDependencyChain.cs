namespace Morrowen.Utils.Runtime.Services;

/// <summary>A service reported its readiness to one that does not depend on it.</summary>
public sealed class InvalidServiceDependencyChain(IServiceRef self, IServiceRef service1)
    : Exception($"Invalid dependency chain. {self.ServiceType.FullName} does not depend on the service {service1.ServiceType.FullName}");

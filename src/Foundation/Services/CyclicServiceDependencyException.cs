/*
 * Thrown while a service is installed, when service1 depends on service2 and the search path
 * already contains service2.
 */
namespace Morrowen.Utils.Runtime.Services;

public sealed class CyclicServiceDependencyException(IServiceRef service1, IServiceRef service2)
    : Exception($"The service {service1.ServiceType.FullName} was found to be in a dependency cycle with {service2.ServiceType.FullName}");

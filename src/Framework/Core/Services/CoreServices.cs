using Korvo.Core.Patterns;

namespace Korvo.Core
{
    /// <summary>The game's services, by the interface under which others know them.</summary>
    public static class CoreServices
    {
        private static readonly EngineLocal<ServiceLocator> s_Services = new(() => new ServiceLocator());

        /// <summary>None takes the registration back.</summary>
        public static void Set<T>(T? service) where T : class => s_Services.Value.Set(service);

        public static T? Get<T>() where T : class => s_Services.Value.Get<T>();
    }
}

namespace Korvo.Core.Patterns
{
    public sealed class ServiceLocator
    {
        private readonly Dictionary<Type, object> m_Services = [];

        public void Set<T>(T? service) where T : class => Set(typeof(T), service);

        /// <summary>None takes the registration back; a service of another type changes nothing.</summary>
        public void Set(Type type, object? service)
        {
            if (service is null)
                m_Services.Remove(type);
            else if (type.IsInstanceOfType(service))
                m_Services[type] = service;
        }

        public T? Get<T>() where T : class => (T?)Get(typeof(T));

        public object? Get(Type type) => m_Services.GetValueOrDefault(type);

        public void Clear() => m_Services.Clear();
    }
}

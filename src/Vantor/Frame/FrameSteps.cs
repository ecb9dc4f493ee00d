/*
 * Keeps the components that wait for their start and those that take part in the two steps of each
 * frame. Join enters a component by what its type has and what it is in already. Start empties the
 * waiting list; Update and LateUpdate each run a sorted StepList. Leaving is lazy: MarkLeavers
 * only raises flags, and the next run of each list drops what no longer runs.
 */
namespace Vantor;

/// <summary>Which components get their start, frame step and after-frame step, and in which order.</summary>
internal sealed class FrameSteps
{
    private readonly List<Component> m_Starting = [];
    private readonly StepList m_Updates = new(static c => c.OnUpdate(), static (c, isIn) => c.IsInUpdates = isIn);
    private readonly StepList m_LateUpdates = new(static c => c.OnLateUpdate(), static (c, isIn) => c.IsInLateUpdates = isIn);

    public void Join(Component component)
    {
        if (!component.HasStarted)
            m_Starting.Add(component);
        if (component.Type.HasUpdate && !component.IsInUpdates)
            m_Updates.Join(component);
        if (component.Type.HasLateUpdate && !component.IsInLateUpdates)
            m_LateUpdates.Join(component);
    }

    public void MarkLeavers()
    {
        m_Updates.HasLeavers = true;
        m_LateUpdates.HasLeavers = true;
    }

    /// <summary>Starts what has woken, and what wakes by it.</summary>
    public void Start()
    {
        // Counts by index, as OnStart may join more components: they are appended and start in
        // this same call.
        for (int i = 0; i < m_Starting.Count; i++)
        {
            var component = m_Starting[i];
            // One that isn't running at its turn is dropped with the list, and must join again to
            // start.
            if (component.HasStarted || !component.IsRunning)
                continue;
            // Set before the hook, so one that throws in OnStart counts as started and isn't tried
            // again.
            component.HasStarted = true;
            Engine.Guard(component, static c => c.OnStart());
        }
        m_Starting.Clear();
    }

    public void Update() => m_Updates.Run();

    public void LateUpdate() => m_LateUpdates.Run();

    /// <summary>Sorted by frame order, then age. Newcomers and leavers change it between two runs only.</summary>
    private sealed class StepList(Action<Component> step, Action<Component, bool> mark)
    {
        private readonly List<Component> m_Components = [];
        private readonly List<Component> m_Newcomers = [];

        public bool HasLeavers;

        public void Join(Component component)
        {
            // Marked at once, not when taken in, so that joining again before the next run adds no
            // second entry.
            mark(component, true);
            m_Newcomers.Add(component);
        }

        public void Run()
        {
            if (HasLeavers)
                Clean();
            if (m_Newcomers.Count > 0)
                TakeIn();
            for (int i = 0; i < m_Components.Count; i++)
                if (m_Components[i] is { IsRunning: true, HasStarted: true } component)
                    Engine.Guard(component, step);
        }

        private void Clean()
        {
            HasLeavers = false;
            int kept = 0;
            for (int i = 0; i < m_Components.Count; i++)
            {
                // Moves the kept ones forward in their order: of A, B, C with B stopped, A and C
                // remain and kept is 2.
                if (m_Components[i].IsRunning)
                    m_Components[kept++] = m_Components[i];
                else
                    mark(m_Components[i], false);
            }
            m_Components.RemoveRange(kept, m_Components.Count - kept);
        }

        private void TakeIn()
        {
            bool isInOrder = true;
            foreach (var component in m_Newcomers)
            {
                // Sorting is needed only if a newcomer belongs before the last: after frame orders
                // 0 and 5, a 3 makes Compare positive.
                isInOrder &= m_Components.Count == 0 || Compare(m_Components[^1], component) <= 0;
                m_Components.Add(component);
            }
            m_Newcomers.Clear();
            if (!isInOrder)
                m_Components.Sort(Compare);
        }

        private static int Compare(Component a, Component b)
        {
            int order = a.Type.FrameOrder.CompareTo(b.Type.FrameOrder);
            return order != 0 ? order : a.Id.CompareTo(b.Id);
        }
    }
}

/*
 * Brings the engine's layout element into the kit, as the base for KUIExpandableLayoutElement.
 */
namespace KorvoStudios.KorvoUI;

public class KUILayoutElement : LayoutElement, IKUIElement;

// Stand-in for options: the launcher's help button; no dialog opens.

namespace KITRA.Option.Modal
{
    /// <summary>The list of help topics.</summary>
    public sealed partial class ModalHelp
    {
        public bool IsAutoDelete { get; set; }
        public Action? CloseModalAction { get; set; }
    }
}

namespace KITRA.Modal
{
    public sealed partial class ModalManager
    {
        public static Option.Modal.ModalHelp? OpenHelp() => null;
    }
}

# Sourced by play and test: sees to the system's part of a window. With no display, $screen runs a program on a virtual one.

install_missing() {
  command -v apt-get >/dev/null || return 0
  local missing=() package
  for package in "$@"; do
    dpkg -s "$package" >/dev/null 2>&1 || missing+=("$package")
  done
  [ ${#missing[@]} -eq 0 ] && return 0

  local as_root=()
  if [ "$(id -u)" -ne 0 ]; then
    command -v sudo >/dev/null || { echo "Please install: ${missing[*]}" >&2; return 1; }
    as_root=(sudo)
  fi
  echo "Installing what the window needs: ${missing[*]}"
  "${as_root[@]}" apt-get update -qq >/dev/null &&
    "${as_root[@]}" env DEBIAN_FRONTEND=noninteractive apt-get install -qq -y --no-install-recommends "${missing[@]}" >/dev/null
}

screen=()
if [ "$(uname)" = Linux ]; then
  # Scripts that the bundled font lacks, such as Hebrew and Arabic, come from the fonts of the system.
  packages=(libgl1 libgl1-mesa-dri libx11-6 libxcursor1 libxext6 libxfixes3 libxi6 libxrandr2 fonts-dejavu-core)
  if [ -n "${DISPLAY:-}${WAYLAND_DISPLAY:-}" ]; then
    install_missing "${packages[@]}"
  else
    # The window tests click with xdotool.
    install_missing "${packages[@]}" xvfb xauth xdotool
    if command -v xvfb-run >/dev/null; then screen=(xvfb-run -a -s "-screen 0 1280x1024x24 -noreset"); fi
  fi
fi

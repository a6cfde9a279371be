# Gathers the sources below "root" that are compiled together into files of the folder "to", and prints their names. Those
# of a folder with all below it share a batch, twelve at most, as long as no name that a file keeps for itself means
# something else in another, and all use the same namespaces whole. The headers come first, so none sees what a source uses.
function place(   i, batch, name, fits) {
  for (i = 0; ; i++) {
    batch = folder "_" i
    fits = count[batch] < 12 && (!count[batch] || wholes[batch] == whole)
    for (name in names) if ((batch, name) in taken && taken[batch, name] != names[name]) fits = 0
    if (fits) break
  }
  count[batch]++
  wholes[batch] = whole
  for (name in names) taken[batch, name] = names[name]
  headers[batch] = headers[batch] includes
  sources[batch] = sources[batch] "#include \"" file "\"\n"
}
function write(batch,   path, text, old, line) {
  path = to "/" batch ".cpp"
  text = headers[batch] sources[batch]
  while ((getline line <path) > 0) old = old line "\n"
  close(path)
  if (old != text) printf "%s", text >path
  print path
}
FNR == 1 {
  if (file) place()
  file = substr(FILENAME, length(root) + 2)
  match(file, /^(src\/features\/|src\/|tests\/)?[^\/]+/)
  folder = substr(file, 1, RLENGTH)
  gsub(/\//, "_", folder)
  split("", names)
  whole = includes = ""
  inside = 0
}
/^#include/ { includes = includes $0 "\n" }
/^namespace [A-Z]/ { inside = 1 }
/^}/ { inside = 0 }
/^using namespace/ && !inside { whole = whole $0 }
/^using enum/ && !inside { names["enum"] = names["enum"] $0 }
/^#define/ { names[$2] = file }
/^using [A-Za-z_0-9]+ =/ { names[$2] = $0 }
/^using [A-Za-z_0-9:]+;/ {
  name = $2
  gsub(/.*:|;/, "", name)
  names[name] = $0
}
/^[A-Za-z_}]/ && !/^(using|namespace|template|SCREEN|TEST)/ {
  line = $0
  sub(/\/\/.*/, "", line)
  gsub(/"[^"]*"/, "", line)
  gsub(/<[^()]*>/, "", line)
  sub(/ : .*/, " {", line)                        # what a class is built upon doesn't count
  if (line ~ /^[^={]*\(/) sub(/\(.*/, "(", line)  # nor a function's parameters
  while (match(line, /[A-Za-z_][A-Za-z_0-9:]*( final)? *[({=;:\[]/)) {
    name = substr(line, RSTART, RLENGTH - 1)
    line = substr(line, RSTART + RLENGTH)
    sub(/( final)? *$/, "", name)
    if (name !~ /:/) names[name] = file
  }
}
END {
  place()
  for (batch in count) write(batch)
}
